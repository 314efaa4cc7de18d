/*
 * Turns a baked navigation mesh into bytes and back. Write puts the frame's six values first and
 * then the cells packed eight to a byte; the nested Loader reads them in the same order, so a
 * change to one side needs the same change in the other. Prepare checks the data and builds the
 * grid, and Finish only wraps that grid in a NavMeshData.
 */
using System.Collections;
using System.Numerics;

namespace Quarn.Engine;

/// <summary>A navigation mesh as a file: where the grid lies, and one bit for each cell.</summary>
public static class NavMeshFile
{
    public const string Extension = ".navmesh";

    /// <summary>
    /// Checked before the cells are read, so a damaged header cannot ask for more than 4096 × 4096
    /// cells, which is 2 MiB of bits.
    /// </summary>
    private const int LongestSide = 4096;

    public static byte[] Write(NavMeshData data)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        var frame = data.Grid.Frame;
        writer.Write(frame.Corner.X);
        writer.Write(frame.Corner.Y);
        writer.Write(frame.Columns);
        writer.Write(frame.Rows);
        writer.Write(frame.Height);
        writer.Write(frame.AgentRadius);
        byte[] bits = new byte[BytesFor(frame)];
        new BitArray(data.Grid.FreeCells()).CopyTo(bits, 0);
        writer.Write(bits);
        writer.Flush();
        return file.ToArray();
    }

    /// <summary>
    /// Rounds up so that the last cells get a byte of their own: 9 cells give (9 + 7) / 8 = 2
    /// bytes.
    /// </summary>
    private static int BytesFor(NavFrame frame) => (frame.Count + 7) / 8;

    internal sealed class Loader : IAssetLoader
    {
        public Type AssetType => typeof(NavMeshData);

        public object Prepare(Stream file, string name)
        {
            using var reader = new BinaryReader(file);
            var frame = new NavFrame(new Vector2(reader.ReadSingle(), reader.ReadSingle()), reader.ReadInt32(), reader.ReadInt32(), reader.ReadSingle(), reader.ReadSingle());
            // One NaN or infinity among the values makes the whole sum not finite, so a single
            // test covers them.
            if (frame is not { Columns: > 0 and <= LongestSide, Rows: > 0 and <= LongestSide } || !float.IsFinite(frame.Corner.Length() + frame.Height + frame.AgentRadius))
                throw new InvalidDataException($"{frame} is no grid.");
            byte[] bits = reader.ReadBytes(BytesFor(frame));
            // ReadBytes returns a shorter array at the end of the stream instead of throwing.
            if (bits.Length < BytesFor(frame))
                throw new InvalidDataException($"It promises {frame.Count} cells and ends before them.");
            bool[] free = new bool[frame.Count];
            // Whole bytes may hold more bits than there are cells. Cutting the length drops that
            // padding, which would not fit into the array.
            new BitArray(bits) { Length = frame.Count }.CopyTo(free, 0);
            return new NavGrid(frame, free);
        }

        public EngineObject Finish(object prepared) => new NavMeshData((NavGrid)prepared);
    }
}
