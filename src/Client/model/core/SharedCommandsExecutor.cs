using SharedCommand;

namespace SharedModel;

/// <summary>Finishes a command: stores its diff and raises the change events.</summary>
public sealed class SharedCommandsExecutor(ISharedModelMessagePool pool)
{
    private readonly ISharedModelMessagePool pool_ = pool;
    private uint id;
    private ulong rid;

    public void InitRecorder(UpdateMessageRecorder recorder) => recorder.Init(pool_);

    /// <summary>Stores the command's diff and raises its change events. Returns true if this command object had run before.</summary>
    public bool RecordStop(UpdateMessageRecorder recorder, IBaseSharedCommand command)
    {
        try
        {
            var earlier = pool_.TryGetMessage(command);
            if (earlier is not null)
            {
                pool_.RemoveProcessedMessage(command);
                earlier.Reset();
            }

            pool_.SaveProcessedMessage(recorder.Diff, command);
            recorder.InvokeReaction(command.Silent);
            return earlier is not null;
        }
        finally
        {
            recorder.Reset();
        }
    }

    public void SetIds(uint id, ulong rid) => (this.id, this.rid) = (id, rid);

    public void Write(UpdateMessageRecorder? recorder) => recorder?.Diff.Write();
}
