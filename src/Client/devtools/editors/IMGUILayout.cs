using System.Numerics;

namespace ObrelEngine.Utils;

/// <summary>Draws the input fields of the debug menu. Each returns the value as it is after this pass; a width of 0 fits the content.</summary>
public interface IMGUILayout
{
    bool Toggle(bool value, GuiStyle style, float width = 0);

    float FloatField(float value, GuiStyle style, float width = 0);

    Vector3 Vector3Field(string label, Vector3 value, GuiStyle style, float width = 0);

    Color ColorField(Color value, GuiStyle style, float width = 0);

    int IntField(int value, GuiStyle style, float width = 0);

    string TextField(string value, GuiStyle style, float width = 0);
}
