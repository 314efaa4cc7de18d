using SystemUI;
using TemplatesManagement;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the canvas that is drawn in front of all others.</summary>
internal static class SystemCanvas
{
    public const int InFrontOfAll = 1000;

    public static Component Make() => Nodes.Canvas(TemplateNames.SystemCanvas, InFrontOfAll).Add<UISystemCanvasHierarchy>();
}
