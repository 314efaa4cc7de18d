/// <summary>The games that are built from this client, with their build symbols. For the build tools; the game does not read it.</summary>
[EssentialConfig("for codegeneration")]
public sealed class ProjectsDefineSettings : ProjectConfig
{
    [Stored]
    public Project[] projects = [];
}

public sealed class Project
{
    [Stored]
    public string name = "";

    [Stored]
    public int id;

    [Stored]
    public bool engine;

    [Stored]
    public string[] commonDefines = [];

    [Stored]
    public string[] debugDefines = [];

    [Stored]
    public string[] releaseDefines = [];
}
