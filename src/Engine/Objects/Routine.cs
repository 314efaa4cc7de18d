namespace Quarn.Engine;

public sealed class Routine
{
    internal Routine() { }

    public bool IsDone => throw new NotImplementedException();
}
