using System.Globalization;

namespace UniversalGameStatistics;

/// <summary>Samples the frame rate.</summary>
/// <param name="updateInterval">Seconds of one sample.</param>
public sealed class FpsCounterUtil(float updateInterval)
{
    /// <summary>The statistics of all samples since the last <see cref="Reset"/>.</summary>
    public FpsStat stat;

    private double? lastFrameAt_;
    private double sampleSeconds_;
    private int sampleFrames_;
    private float avgTotal_;
    private int avgCount_;

    /// <summary>Counts a frame. Call it once per frame.</summary>
    public void Update()
    {
        // Real time: a frame's delta time is capped, which would hide the lowest rates.
        var before = lastFrameAt_;
        lastFrameAt_ = Time.RealSinceStart;
        if (lastFrameAt_ - before is not { } seconds)
            return;

        sampleFrames_++;
        sampleSeconds_ += seconds;
        if (sampleSeconds_ < updateInterval)
            return;

        var fps = (float)(sampleFrames_ / sampleSeconds_);
        stat.Current = (int)fps;
        if (stat.Current > 0)
        {
            avgTotal_ += fps;
            avgCount_++;
        }

        stat.Average = avgCount_ == 0 ? 0 : avgTotal_ / avgCount_;
        stat.Max = Math.Max(stat.Max, stat.Current);
        stat.Min = stat.Min == 0 ? stat.Current : Math.Min(stat.Min, stat.Current);
        (sampleSeconds_, sampleFrames_) = (0, 0);
    }

    public void Reset()
    {
        stat.Reset();
        (sampleSeconds_, sampleFrames_, avgTotal_, avgCount_) = (0, 0, 0, 0);
    }
}

/// <summary>Frame rate statistics, in frames per second. Stored in the local data under the names of this type and its fields.</summary>
public struct FpsStat
{
    public float Average;

    /// <summary>The frame rate of the last sample.</summary>
    public int Current;
    public int Min;
    public int Max;

    public void Reset() => this = default;

    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"cur:{Current} avg:{Average} min:{Min} max:{Max}");
}
