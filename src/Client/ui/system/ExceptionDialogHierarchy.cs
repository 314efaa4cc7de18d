/*
 * Holds the parts of the error dialog, which ExceptionDialogController fills and shows.
 */
namespace SystemUI;

public sealed class ExceptionDialogHierarchy : Component
{
    [Stored] public Label versionLabel = null!;
    [Stored] public Label exceptionTitle = null!;
    [Stored] public Label stackText = null!;
    [Stored] public Button closeButton = null!;
    [Stored] public ScrollView scroll = null!;
}
