using GraphicsModelUtils;

namespace MoneyContent;

public partial class MoneyEntry : IItemModelHolderEntry;
