namespace Quarn.Engine;

/// <summary>One file, and so one weight. The shipped ones are resources called "Fonts/Roboto-Medium" and so on.</summary>
public sealed class Font : EngineObject
{
    internal Font(FontFace face, string name) => (Face, Name) = (face, name);

    internal FontFace Face { get; }
}
