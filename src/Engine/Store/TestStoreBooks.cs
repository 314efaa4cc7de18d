using Newtonsoft.Json;

namespace Quarn.Engine;

/// <summary>The ledger of all payments that the test store has taken, in a save of its own: a new player's state does not wipe it.</summary>
public sealed class TestStoreBooks
{
    public const string Identifier = "TestStore.json";

    private List<Entry> entries = [];
    private Task lastWrite = Task.CompletedTask;
    private bool isClosed;

    public IReadOnlyList<Entry> Entries => entries;

    /// <summary>Loads the ledger. An unreadable one is set aside and reported, and its previous copy is used if possible.</summary>
    public async Task Load(Action<string> reportDamage)
    {
        string? current = await TextOf(SaveStorage.LoadCurrent(Identifier));
        if (TryRead(current) || isClosed)
            return;
        if (current != null)
        {
            reportDamage($"The test store's books '{Identifier}' cannot be read, and are set aside.");
            await TrySetAside();
        }

        TryRead(await TextOf(SaveStorage.LoadPrevious(Identifier)));
    }

    /// <summary>Records a payment. The result is true when it is on disk; otherwise the payment has not happened.</summary>
    internal Task<bool> Add(Entry payment) => Write(payment);

    /// <summary>Marks a payment as delivered. If the write fails, the next start delivers it once more, which does no harm.</summary>
    internal void Confirm(string transaction)
    {
        if (entries.Find(entry => entry.Transaction == transaction) is not { IsConfirmed: false } found)
            return;
        found.IsConfirmed = true;
        Write(added: null);
    }

    /// <summary>Starts no more writes: a new store may have read the books by now.</summary>
    internal void Close() => isClosed = true;

    /// <summary>The text of a copy: null if it is missing, and empty if it cannot be read.</summary>
    private static async Task<string?> TextOf(Task<string?> loading)
    {
        try
        {
            return await loading;
        }
        catch (IOException)
        {
            return "";
        }
    }

    private static async Task TrySetAside()
    {
        try
        {
            await SaveStorage.SetAside(Identifier);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Warn($"'{Identifier}' stays where it is: {failure.Message}");
        }
    }

    /// <summary>Queues a write. They run one at a time, so that none drops a payment that is on its way, or stores one that then fails.</summary>
    private Task<bool> Write(Entry? added)
    {
        var write = WriteAfter(lastWrite, added);
        lastWrite = write;
        return write;
    }

    private async Task<bool> WriteAfter(Task earlier, Entry? added)
    {
        await earlier;
        if (isClosed)
            return false;
        var next = added == null ? entries : [.. entries, added];
        try
        {
            await SaveStorage.Save(Identifier, JsonRecords.Write(new Stored { Payments = next }));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The storage has written its error line.
            return false;
        }

        entries = next;
        return true;
    }

    private bool TryRead(string? text)
    {
        try
        {
            // The JSON reader would skip the zero bytes of a lost disk sector like white space.
            if (string.IsNullOrEmpty(text) || text.Contains('\0') || JsonRecords.Read<Stored>(text).Payments is not { } read
                || read.Exists(entry => string.IsNullOrEmpty(entry?.Transaction) || string.IsNullOrEmpty(entry.Product)))
                return false;
            entries = read;
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    public sealed class Entry
    {
        public string Product = "";
        public string Transaction = "";

        /// <summary>Not consumable: the player owns the product for good.</summary>
        public bool IsKept;
        public bool IsConfirmed;
    }

    private sealed class Stored
    {
        public List<Entry>? Payments;
    }
}
