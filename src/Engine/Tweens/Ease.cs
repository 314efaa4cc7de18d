namespace Quarn.Engine;

/// <summary>The numbers are stored in content. 0 means the default, which is <see cref="OutQuad"/>.</summary>
public enum Ease
{
    Default = 0,
    Linear = 1,
    OutQuad = 6,
}
