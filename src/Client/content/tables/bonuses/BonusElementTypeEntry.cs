using GraphicsModelUtils;

namespace Bonuses;

public partial class BonusElementTypeEntry : IItemModelHolderEntry;
