namespace Quarn.Engine;

/// <summary>A scene file that was found by its scene's name.</summary>
/// <param name="ReadText">Runs in the background.</param>
/// <param name="Assets">Finds what the scene refers to.</param>
internal sealed record SceneSource(string FileName, Func<string> ReadText, AssetFinder Assets);
