namespace Quarn.Engine;

/// <summary>Reads one file once, from its start. Of a damaged file any member may throw anything, or lie.</summary>
internal interface ISoundDecoder
{
    int Rate { get; }

    int Channels { get; }

    long Frames { get; }

    /// <summary>The channels by turns. Answers how many samples it has written, 0 at the end.</summary>
    int Read(float[] samples, int count);
}
