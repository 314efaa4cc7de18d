using MobsContent;

namespace QuarnGameContent;

public partial class QuarnMobsEntry : IMobEntry;
