using System.Collections;
using ObrelEngine;
using ObrelEngine.Utils;
using Pordex.Serialization;
using Pordex.Share;
using Amf = Pordex.Serialization.Amf;

namespace Pordex.Deploy;

/// <summary>Reads the deploy's tables file: hands each table to its reader, and adds the results to the context's content.</summary>
public sealed class DeployManager
{
    private const int MapThreshold = 128;

    /// <summary>The number of table readers found.</summary>
    public readonly int total;

    private readonly Context context_;
    private readonly Node? first;
    private readonly Amf.Parser currentParser = new(null, useStringKeys: true, useEncoding: false, MapThreshold);
    private readonly Action<IParser> onGetElement;
    private CancellationToken cancellation_;

    public DeployManager(Context context)
    {
        context_ = context;
        List<IContentMapFabric> fabrics = AssemblyScannerUtils.CreateInstances<IContentMapFabric>(context.assemblyScanner);
        total = fabrics.Count;
        foreach (IContentMapFabric fabric in fabrics)
            first = new Node(new Utf8String(fabric.Key, 0, -1), fabric, first);
        onGetElement = OnGetElement;
        Log.Info("Found {0} contents fabrics.", total);
    }

    /// <summary>The number of tables read so far.</summary>
    public int current { get; private set; }

    /// <summary>Reads a whole file. A table that fails ends it; those before it are in the content then.</summary>
    /// <param name="cancellation">Checked before each table.</param>
    public void Deserialize(Stream stream, CancellationToken cancellation = default)
    {
        this.cancellation_ = cancellation;
        currentParser.Clear();
        currentParser.SetStream(stream);
        try
        {
            StateBuffer buffer = ExchangerUtils.StateBuffer(currentParser);
            currentParser.ParseValue();
            if (buffer.lastResult != EParseValueResult.ObjectStart)
                Log.Error("Can't parse contents!");
            else
                DeserializationUtils.GetElements(currentParser, onGetElement);
        }
        finally
        {
            currentParser.SetStream(null);
        }
    }

    private void OnGetElement(IParser parser)
    {
        cancellation_.ThrowIfCancellationRequested();
        KeyAndIndex key = ExchangerUtils.StateBuffer(parser).KeyAndIndex;
        if (first?.Find(key) is not { } fabric)
        {
            DeserializationUtils.Stub(parser);
            return;
        }

        current++;
        try
        {
            IDictionary map = fabric.Deserialize(parser);
            context_.content!.Add(map);
        }
        catch (Exception exception)
        {
            Log.Error("Can't parse entries contents for {0} : {1}!", key.ToString(), exception);
            throw;
        }
    }

    /// <summary>A linked list of readers. Unlike a map, it compares the file's UTF-8 key without allocating a string.</summary>
    private sealed class Node(Utf8String name, IContentMapFabric fabric, Node? next)
    {
        public IContentMapFabric? Find(KeyAndIndex key)
        {
            for (Node? node = this; node != null; node = node.Next)
            {
                if (key.Equals(node.Name))
                    return node.Fabric;
            }

            return null;
        }

        private Utf8String Name => name;

        private IContentMapFabric Fabric => fabric;

        private Node? Next => next;
    }
}
