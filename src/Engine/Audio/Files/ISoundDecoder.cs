namespace Quarn.Engine;

/// <summary>Decodes one sound file once, from its start. For a damaged file any member may throw anything, or return wrong values.</summary>
internal interface ISoundDecoder
{
    int Rate { get; }

    int Channels { get; }

    long Frames { get; }

    /// <summary>Reads interleaved samples. Returns how many it has written, 0 at the end.</summary>
    int Read(float[] samples, int count);
}
