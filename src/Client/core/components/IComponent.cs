/// <summary>A part of an object that is made of components.</summary>
public interface IComponent<TObject> : IRollPoolItem
{
    /// <summary>Called once, when the component joins its master.</summary>
    void Init(TObject master);
}
