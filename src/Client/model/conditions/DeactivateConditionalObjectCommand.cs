/*
 * Removes the activation records of conditional objects. Validate checks every id for a content
 * row and a record before Execute removes anything. An object without conditions gets no record
 * from ActivateConditionalObjectCommand, so it is refused here as not active.
 */
using SharedModel;

namespace ConditionsSharedLogic;

/// <summary>Deactivates conditional objects. If any of them is not active, the whole command is refused.</summary>
public sealed class DeactivateConditionalObjectCommand(List<int> ids) : SharedCommand<DeactivateConditionalObjectCommandController>
{
    public List<int> ids = ids;

    public DeactivateConditionalObjectCommand(int id)
        : this([id])
    {
    }
}

public sealed class DeactivateConditionalObjectCommandController : SharedCommandController<DeactivateConditionalObjectCommand>
{
    public override bool Validate(out ExceptionArgs exception)
    {
        foreach (var id in command.ids)
        {
            if (!ActivateConditionalObjectCommandController.IsDefined(id, out exception))
                return false;
            if (Manager.GetNode<ConditionalObjectSharedModel>(RecordKey.Of(id)) is null)
            {
                exception = new ExceptionArgs(ExcMap.SHARED_OBJECT_ERROR, $"Conditional object {id} not active!");
                return false;
            }
        }

        return base.Validate(out exception);
    }

    /// <summary>
    /// Removes only the objects' own records. The starting values that activation stored for
    /// relative conditions stay in the state.
    /// </summary>
    public override void Execute()
    {
        foreach (var id in command.ids)
            Manager.GetNodes<ConditionalObjectSharedModel>().Remove(RecordKey.Of(id));
    }
}
