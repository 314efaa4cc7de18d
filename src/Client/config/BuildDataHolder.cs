/// <summary>One variant in which the game is built.</summary>
public sealed class BuildDataHolder : DataAsset
{
    [Stored]
    public BuildPlatform platform;

    /// <summary>
    /// A new holder starts as Test, the value 0.
    /// </summary>
    [Stored]
    public Target target;

    [Stored]
    public string bundleIdentifier = "";

    [Stored]
    public string productName = "";

    /// <summary>Build symbols.</summary>
    [Stored]
    public string define = "";

    /// <summary>
    /// May be null, unlike the text fields, which start as empty strings.
    /// </summary>
    [Stored]
    public Texture? iconNew;

    [Stored]
    public bool development;

    [Stored]
    public bool dontClearBuildFolder;

    [Stored]
    public bool includeSymbols;

    [Stored]
    public bool logOnly;

    [Stored]
    public int facebookAppIndex;

    [Stored]
    public bool useApkExpansionFiles;

    [Stored]
    public string minSdkVersion = "";

    [Stored]
    public string firebaseConfigPath = "";

    [Stored]
    public bool gradle;

    [Stored]
    public bool buildApkPerCpuArchitecture;

    [Stored]
    public int overrideArchitecture;

    [Stored]
    public bool nativeCodeBuild;

    [Stored]
    public bool appBundle;

    /// <summary>
    /// Android is 0 and so the platform of a holder on which none was set.
    /// </summary>
    public enum BuildPlatform
    {
        Android = 0,
        iOS = 1,
    }

    /// <summary>
    /// GetColorString names only Dev and Prod; Test, and a value added here without its own case,
    /// gets the default colour.
    /// </summary>
    public enum Target
    {
        Test = 0,
        Prod = 1,
        Dev = 2,
    }

    /// <summary>
    /// Joins the names of the two enum values, so renaming one changes the title; a new holder
    /// gives "Android Test".
    /// </summary>
    public string title => $"{platform} {target}";

    /// <summary>Marks the variant in lists of the build tools.</summary>
    public string GetColorString() => target switch
    {
        Target.Dev => "000099",
        Target.Prod => "c31112",
        _ => "5ABD22",
    };
}
