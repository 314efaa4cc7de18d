/*
 * Holds the dropdown that UILanguageSelectionDropdown fills with languages and observes.
 */
namespace UIModule;

public sealed class UILanguageSelectionDropdownHierarchy : Component
{
    [Stored] public Dropdown dropdown = null!;
}
