/// <summary>Holds the main camera for everybody else.</summary>
public interface ICameraController : IContextInstance
{
    /// <summary>None while there is no main camera.</summary>
    Camera? Camera { get; }
}
