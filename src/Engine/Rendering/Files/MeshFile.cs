/*
 * Stores a mesh as two 32-bit counts, one byte of flags and the raw arrays, and loads it again.
 * Write and Prepare go through points, triangles, normals, colours and texture coordinates in the
 * same order, so a change to one needs the same change to the other. Prepare reads and checks the
 * arrays; Finish hands them to a new mesh.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>A mesh as a file: the numbers of vertices and indices, flags for the attributes that follow, and then the raw arrays.</summary>
public static class MeshFile
{
    public const string Extension = ".mesh";

    /// <summary>
    /// These numbers are stored in the file; changing one makes existing files read wrongly.
    /// </summary>
    [Flags]
    private enum Values : byte { None = 0, Normals = 1, Colors = 2, Uvs = 4 }

    public static byte[] Write(Mesh mesh)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(mesh.Points.Length);
        writer.Write(mesh.Triangles.Length);
        // An empty array clears its flag and adds no bytes below.
        writer.Write((byte)((mesh.Normals.IsEmpty ? 0 : Values.Normals) | (mesh.Colors.IsEmpty ? 0 : Values.Colors) | (mesh.Uvs.IsEmpty ? 0 : Values.Uvs)));
        writer.Write(MemoryMarshal.AsBytes(mesh.Points));
        writer.Write(MemoryMarshal.AsBytes(mesh.Triangles));
        writer.Write(MemoryMarshal.AsBytes(mesh.Normals));
        writer.Write(MemoryMarshal.AsBytes(mesh.Colors));
        writer.Write(MemoryMarshal.AsBytes(mesh.Uvs));
        writer.Flush();
        return file.ToArray();
    }

    internal sealed class Loader : IAssetLoader
    {
        public Type AssetType => typeof(Mesh);

        public object Prepare(Stream file, string name)
        {
            using var reader = new BinaryReader(file);
            int points = reader.ReadInt32(), corners = reader.ReadInt32();
            var values = (Values)reader.ReadByte();
            // Arguments are evaluated from left to right, so the reads follow the file. Optional
            // arrays have one value per point or none.
            var content = new Content(
                Read<Vector3>(reader, points), Read<int>(reader, corners),
                Read<Vector3>(reader, values.HasFlag(Values.Normals) ? points : 0),
                Read<Color32>(reader, values.HasFlag(Values.Colors) ? points : 0),
                Read<Vector2>(reader, values.HasFlag(Values.Uvs) ? points : 0));
            foreach (var point in content.Points)
            {
                // One test covers three coordinates, since NaN or infinity in any of them carries
                // into the sum.
                if (!float.IsFinite(point.X + point.Y + point.Z))
                    throw new InvalidDataException("A point lies nowhere.");
            }

            return content;
        }

        public EngineObject Finish(object prepared)
        {
            var content = (Content)prepared;
            var mesh = new Mesh();
            mesh.Set(content.Points, content.Triangles, content.Normals, content.Colors, content.Uvs);
            return mesh;
        }

        // The count comes from the file: what cannot be there takes no memory.
        private static T[] Read<T>(BinaryReader reader, int count) where T : unmanaged
        {
            var file = reader.BaseStream;
            // The product is taken as long because it can exceed an int: 200,000,000 points of 12
            // bytes are 2,400,000,000 bytes.
            if (count < 0 || (long)count * Unsafe.SizeOf<T>() > file.Length - file.Position)
                throw new InvalidDataException($"It promises {count} values and ends before them.");
            var values = new T[count];
            file.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
            return values;
        }

        private sealed record Content(Vector3[] Points, int[] Triangles, Vector3[] Normals, Color32[] Colors, Vector2[] Uvs);
    }
}
