namespace Quarn.Engine;

public sealed class SceneObject : EngineObject
{
    /// <summary>Without a parent, the object becomes a root of the active scene.</summary>
    public SceneObject(string name, Transform? parent = null) => throw new NotImplementedException();

    public static SceneObject Create<TTransform>(string name, Transform? parent = null) where TTransform : Transform, new() => throw new NotImplementedException();

    public Transform Transform => throw new NotImplementedException();

    public Scene Scene => throw new NotImplementedException();

    public bool ActiveSelf => throw new NotImplementedException();

    public bool ActiveInHierarchy => throw new NotImplementedException();

    public int Layer { get; set; }

    public string Tag { get; set; } = "";

    public void SetActive(bool active) => throw new NotImplementedException();

    public T AddComponent<T>(Action<T>? beforeAwake = null) where T : Component, new() => throw new NotImplementedException();

    public Component AddComponent(Type type) => throw new NotImplementedException();

    /// <summary>Looks on this object only, in adding order; bases and interfaces match.</summary>
    public T? GetComponent<T>() where T : class => throw new NotImplementedException();

    public Component? GetComponent(Type type) => throw new NotImplementedException();

    public Component? GetComponent(string shortTypeName) => throw new NotImplementedException();

    /// <summary>Looks on this object first, then upwards.</summary>
    public T? GetComponentInParent<T>() where T : class => throw new NotImplementedException();

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class => throw new NotImplementedException();

    public void GetComponentsInChildren<T>(List<T> results, bool includeInactive = false) where T : class => throw new NotImplementedException();
}
