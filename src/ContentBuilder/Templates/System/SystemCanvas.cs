using SystemUI;
using TemplatesManagement;

namespace Quarn.ContentBuilder.Templates;

internal static class SystemCanvas
{
    public const int InFrontOfAll = 1000;

    public static Component Make() => Nodes.Canvas(TemplateNames.SystemCanvas, InFrontOfAll).Add<UISystemCanvasHierarchy>();
}
