/// <summary>The service that gives access to the main camera.</summary>
public interface ICameraController : IContextInstance
{
    /// <summary>Null while there is no main camera.</summary>
    Camera? Camera { get; }
}
