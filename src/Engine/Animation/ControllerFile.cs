/*
 * Turns a controller into bytes and back. The file holds no field names or tags, so the Write
 * methods and the Read methods of the Loader must go through the same fields in the same order; a
 * change to one side needs the same change on the other. Loading takes two steps: Prepare parses
 * the stream into a Content, and Finish builds the clips and the controller from it.
 */
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>A controller as a file: its clips with their poses and events, then its layers. Each list begins with its length.</summary>
public static class ControllerFile
{
    public const string Extension = ".controller";

    public static byte[] Write(AnimatorController controller)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        // The order of the clips must survive, because blend points refer to them by index. An
        // OverrideController is written with the clips now in its slots, and loads as a plain
        // AnimatorController.
        WriteList(writer, controller.ClipSlots, clip => Write(writer, clip));
        WriteList(writer, controller.Layers, layer => Write(writer, layer));
        writer.Flush();
        return file.ToArray();
    }

    private static void Write(BinaryWriter writer, AnimationClip clip)
    {
        writer.Write(clip.Name);
        writer.Write(clip.Length);
        writer.Write(clip.Loops);
        writer.Write(clip.RootSpeed);
        WriteList(writer, clip.Tracks, track =>
        {
            writer.Write(track.Node);
            writer.Write(track.Poses.Length);
            // Copies the poses as they lie in memory, so the field order of NodePose is part of
            // the file format.
            writer.Write(MemoryMarshal.AsBytes(track.Poses));
        });
        WriteList(writer, clip.Events, raised =>
        {
            writer.Write(raised.Name);
            writer.Write(raised.Time);
            writer.Write(raised.NeedsReceiver);
        });
    }

    private static void Write(BinaryWriter writer, ControllerLayer layer)
    {
        WriteList(writer, layer.States, state =>
        {
            writer.Write(state.Name);
            // Only the name is stored; the constructor of ControllerState hashes it again on
            // loading.
            writer.Write(state.Parameter);
            WriteList(writer, state.Points, point =>
            {
                writer.Write(point.Clip);
                writer.Write(point.At);
                writer.Write(point.Optional);
            });
        });
        writer.Write(layer.Weight);
        WriteList(writer, layer.Transitions, transition =>
        {
            writer.Write(transition.Trigger);
            writer.Write(transition.State);
            writer.Write(transition.Seconds);
        });
    }

    private static void WriteList<T>(BinaryWriter writer, T[] items, Action<T> write)
    {
        writer.Write(items.Length);
        Array.ForEach(items, write);
    }

    internal sealed class Loader : IAssetLoader
    {
        public Type AssetType => typeof(AnimatorController);

        public object Prepare(Stream file, string name)
        {
            // Disposing the reader closes the caller's stream too.
            using var reader = new BinaryReader(file);
            return new Content(ReadList(reader, ReadClip), ReadList(reader, ReadLayer));
        }

        public EngineObject Finish(object prepared)
        {
            var content = (Content)prepared;
            // The constructor throws an ArgumentException when a state has no points or one that
            // names a clip outside the list, so a bad index surfaces here and not in Prepare.
            return new AnimatorController(
                content.Clips.Select(clip => new AnimationClip(clip.Name, clip.Length, clip.Loops, clip.RootSpeed, clip.Tracks) { Events = clip.Events }),
                content.Layers);
        }

        /// <summary>
        /// Arguments are evaluated from left to right, which makes their order the order of the
        /// file.
        /// </summary>
        private static Clip ReadClip(BinaryReader reader) => new(
            reader.ReadString(), reader.ReadSingle(), reader.ReadBoolean(), reader.ReadSingle(), ReadList(reader, ReadTrack), ReadList(reader, ReadEvent));

        private static ClipTrack ReadTrack(BinaryReader reader)
        {
            string node = reader.ReadString();
            // A pose takes 40 bytes, so a count of 3 needs 120 more bytes in the stream. A count
            // of 0 passes here, but ClipTrack rejects it.
            var poses = new NodePose[ReadCount(reader, NodePose.Bytes)];
            reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(poses.AsSpan()));
            return new ClipTrack(node, poses);
        }

        private static ClipEvent ReadEvent(BinaryReader reader) => new(reader.ReadString(), reader.ReadSingle(), reader.ReadBoolean());

        /// <summary>
        /// The states are read first, as a constructor argument, then the initialisers run in the
        /// order they are written. Swapping Weight and Transitions would misread the file. A NaN
        /// weight fails the range test and throws as well.
        /// </summary>
        private static ControllerLayer ReadLayer(BinaryReader reader) => new(ReadList(reader, ReadState))
        {
            Weight = reader.ReadSingle() is >= 0 and <= 1 and var weight ? weight : throw new InvalidDataException("A layer's weight is not from 0 to 1."),
            Transitions = ReadList(reader, ReadTransition),
        };

        private static ControllerState ReadState(BinaryReader reader) => new(reader.ReadString(), reader.ReadString(), ReadList(reader, ReadPoint));

        private static BlendPoint ReadPoint(BinaryReader reader) => new(reader.ReadInt32(), reader.ReadSingle(), reader.ReadBoolean());

        private static TriggerTransition ReadTransition(BinaryReader reader) => new(reader.ReadString(), reader.ReadString(), reader.ReadSingle());

        private static T[] ReadList<T>(BinaryReader reader, Func<BinaryReader, T> read)
        {
            // Each kind of item written takes more than 4 bytes, so this bound never refuses a
            // complete list.
            var items = new T[ReadCount(reader, bytesEach: 4)];
            for (int i = 0; i < items.Length; i++)
                items[i] = read(reader);
            return items;
        }

        // The count comes from the file: what cannot be there takes no memory.
        private static int ReadCount(BinaryReader reader, int bytesEach)
        {
            int count = reader.ReadInt32();
            // The product is a long because an int would wrap: 1073741824 items of 4 bytes would
            // come out as 0 and pass. Length and Position need a seekable stream.
            return count >= 0 && (long)count * bytesEach <= reader.BaseStream.Length - reader.BaseStream.Position
                ? count
                : throw new InvalidDataException($"It promises {count} values and ends before them.");
        }

        /// <summary>
        /// Keeps a clip's values until Finish creates the AnimationClip. Tracks are already built,
        /// and so checked, in Prepare.
        /// </summary>
        private sealed record Clip(string Name, float Length, bool Loops, float RootSpeed, ClipTrack[] Tracks, ClipEvent[] Events);

        private sealed record Content(Clip[] Clips, ControllerLayer[] Layers);
    }
}
