using ObrelEngine.Utils;

namespace Uimodule;

/// <summary>A window. Its class is bound to its row of content by the row's id in an <see cref="IdAttribute"/>.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IUIWindow
{
    void SetActive(bool active);

    void Instantiate();
}
