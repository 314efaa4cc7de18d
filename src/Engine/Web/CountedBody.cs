using System.Net;

namespace Quarn.Engine;

/// <summary>A request's body that counts what has been sent.</summary>
internal sealed class CountedBody(byte[] body) : HttpContent
{
    private const int SliceLength = 16 * 1024;

    private long sent;

    public int Length => body.Length;

    public long Sent => Interlocked.Read(ref sent);

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) =>
        SerializeToStreamAsync(stream, context, CancellationToken.None);

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken cancellation)
    {
        // The client begins anew when a kept connection turns out to be closed.
        Interlocked.Exchange(ref sent, 0);
        for (int start = 0; start < body.Length; start += SliceLength)
        {
            var slice = body.AsMemory(start, Math.Min(SliceLength, body.Length - start));
            await stream.WriteAsync(slice, cancellation).ConfigureAwait(false);
            Interlocked.Add(ref sent, slice.Length);
        }
    }

    protected override bool TryComputeLength(out long length)
    {
        length = body.Length;
        return true;
    }
}
