/*
 * The numbers double as entry ids: InteractiveObject.Init casts the type to int to find its entry.
 */
namespace ObjectsInteractionsModule;

public enum InteractiveObjectsTypesEnum
{
    None = 0,
    Building = 1,
}
