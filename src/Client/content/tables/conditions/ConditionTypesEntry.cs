namespace Conditions;

public partial class ConditionTypesEntry
{
    /// <summary>Conditions of this type concern one particular object, and their keys name it.</summary>
    public bool HasObjectId => !string.IsNullOrEmpty(ObjectType);
}
