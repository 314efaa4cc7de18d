/// <summary>The variants in which the game is built. For the build tools; the game does not read it.</summary>
[EssentialConfig("to build")]
public sealed class BuildDataHolders : ProjectConfig
{
    [Stored]
    public string buildJobName = "";

    [Stored]
    public Company company;

    [Stored]
    public List<BuildDataHolder> holders = [];

    public enum Company
    {
        Zeltrove = 0,
    }
}
