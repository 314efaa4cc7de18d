/*
 * Sets up a Playground context in which model tests can run commands against a player's records.
 * The constructor runs the shared logic addon on the context and takes the record and command
 * managers from it; With then puts tables written as text into that same context. Run and Do
 * return the command they added, so a test can read its Outcome. Act carries its steps as
 * delegates, which ActController calls. Dispose releases the content, the playground and the
 * reports.
 */
using MoneySharedLogic;
using Quarn.Client.Tests.Content;
using Quarn.Client.Tests.Core;
using SharedModel;
using SharedModelBase;

namespace Quarn.Client.Tests.Model;

/// <summary>A player's state that commands can change, without the rest of the game.</summary>
internal sealed class PlayerState : IDisposable
{
    public readonly Playground Playground;
    public readonly Reports Reports = new();
    public readonly SharedModelManager Records;
    public readonly SharedCommandsManager Commands;

    private ContentFixture? content;

    public PlayerState(string? data = null)
    {
        Playground = new Playground(data: data);
        try
        {
            new ShardLogicAddon().Execute(Context);
            Records = Context.shared.Get<SharedModelManager>();
            Commands = Context.shared.Get<SharedCommandsManager>();
        }
        catch
        {
            // A constructor that throws gives the caller no object to dispose, so the playground
            // is released here; content is still null at this point.
            Dispose();
            throw;
        }
    }

    public Context Context => Playground.permanent;

    public int Now => Commands.TimeManager.CurrentTimestamp;

    /// <summary>
    /// Gives the game its tables. A line without indentation names a table and its columns; the lines below are its rows.
    /// </summary>
    public PlayerState With(string tables)
    {
        try
        {
            content = new ContentFixture();
            Context.content = content.Load(Parse(tables)).Content;
            return this;
        }
        catch
        {
            // The caller's "using" has not begun yet.
            Dispose();
            throw;
        }
    }

    public int Money(int id) => MoneyUtils.GetValue(Records, id);

    public T Run<T>(T command) where T : ISharedCommand
    {
        Commands.Add(command);
        return command;
    }

    /// <summary>Runs steps as one command.</summary>
    public Act Do(Action<ISharedModelManager> execute)
    {
        var act = new Act { execute = execute };
        Commands.Add(act);
        return act;
    }

    public void Dispose()
    {
        content?.Dispose();
        Playground.Dispose();
        Reports.Dispose();
    }

    private static Dictionary<string, List<Dictionary<string, object>>> Parse(string tables)
    {
        Dictionary<string, List<Dictionary<string, object>>> all = [];
        string[] head = [];
        foreach (var line in tables.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var words = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            // An unindented line sets the columns for the rows below: after "money id rarity", the
            // row "  1 2" becomes id 1 and rarity 2. Zip stops at the shorter side, so cells left
            // out at the end of a row leave their columns out too.
            if (line[0] != ' ')
                all.TryAdd((head = words)[0], []);
            else
                all[head[0]].Add(head[1..].Zip(words).ToDictionary(cell => cell.First, cell => ValueOf(cell.Second)));
        }

        return all;
    }

    /// <summary>
    /// A cell that does not parse as an int stays text: "1" gives a number, "kills" a string.
    /// </summary>
    private static object ValueOf(string cell) => int.TryParse(cell, out var number) ? number : cell;
}

/// <summary>A command whose steps are given with it.</summary>
internal sealed class Act : SharedCommand<ActController>
{
    public string name = "";
    public Action<ISharedModelManager>? execute;
    public Func<bool>? validate;
}

internal sealed class ActController : SharedCommandController<Act>
{
    public override void Execute() => command.execute?.Invoke(Manager);

    /// <summary>
    /// A command without a validate delegate is accepted.
    /// </summary>
    public override bool Validate(out ExceptionArgs exception)
    {
        exception = default;
        return command.validate?.Invoke() ?? true;
    }
}
