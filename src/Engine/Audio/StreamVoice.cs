namespace Quarn.Engine;

/// <summary>
/// Streams a long file through a decoder of its own, which stays half a second ahead. The mixer requests more samples, not the frame loop, so music
/// goes on while the main thread builds a level.
/// </summary>
internal sealed class StreamVoice(AudioClip clip, byte[] file) : Voice(clip), IThreadPoolWorkItem
{
    private const int Ahead = Mixer.Rate / 2 * Mixer.Channels;
    private const int Portion = Ahead / 4;

    private readonly SampleRing ring = new(Ahead + Portion);
    private SoundReader? reader;
    private volatile bool isRead;
    private volatile string? damage;
    private int isDecoding;

    public override string? Damage => damage;

    protected override bool IsExhausted => isRead && ring.Count == 0;

    public override void Prepare()
    {
        if (TryBeginDecoding())
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    public void Execute()
    {
        try
        {
            reader ??= new SoundReader(file);
            reader.Loops = Loops;
            while (!isRead && ring.Free is { IsEmpty: false } free)
            {
                int count = reader.Read(free[..Math.Min(free.Length, Portion)]);
                ring.Wrote(count);
                isRead = count == 0;
            }
        }
        catch (InvalidDataException failure)
        {
            (damage, isRead) = (failure.Message, true);
        }
        finally
        {
            Volatile.Write(ref isDecoding, 0);
        }
    }

    protected override ReadOnlySpan<float> Peek(int wanted, bool mayDecode)
    {
        if (!mayDecode)
            Prepare();
        else if (TryBeginDecoding())
            Execute();
        var ready = ring.Filled;
        return ready[..Math.Min(wanted, ready.Length)];
    }

    protected override void Skip(int count) => ring.Took(count);

    private bool TryBeginDecoding() => !isRead && ring.Count <= Ahead && Interlocked.Exchange(ref isDecoding, 1) == 0;
}
