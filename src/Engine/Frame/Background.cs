namespace Quarn.Engine;

public static class Background
{
    /// <summary>Runs work beside the main thread; awaiting it on the main thread resumes there. The headless host runs it in the next Delivery stage, so that tests repeat.</summary>
    public static Task<T> Run<T>(Func<T> work) => throw new NotImplementedException();
}
