/// <summary>Base of the configuration assets that are built into the game.</summary>
public abstract class ProjectConfig : DataAsset
{
}
