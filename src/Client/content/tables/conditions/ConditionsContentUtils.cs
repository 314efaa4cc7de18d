namespace Conditions;

/// <summary>Makes the keys under which the player's statuses are counted, and finds the type of a key.</summary>
public static class ConditionsContentUtils
{
    private static Dictionary<string, int>? typesByKey_;

    /// <summary>The key of a type, for one object if an id other than 0 is given.</summary>
    public static string GetKey(ContentLink<ConditionTypesEntry> conditionType, int? conditionEntry)
    {
        if (conditionType.Entry is not { } type)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, $"Unable to find key for {conditionType}_{conditionEntry}");
            return "";
        }

        return Join(type, conditionEntry ?? 0);
    }

    /// <summary>The key of a condition. Its object counts only when the type concerns one.</summary>
    public static string GetKey(ContentLink<ConditionsEntry> conditionEntry) =>
        conditionEntry.Entry is { type: { } type } condition ? Join(type, type.HasObjectId && condition.ObjectId > 0 ? condition.ObjectId : 0) : "";

    /// <summary>The id of the condition type with this key, or -1.</summary>
    public static int GetTypeId(string conditionKey, Content content)
    {
        if (typesByKey_ == null)
            Bind(content);
        return typesByKey_!.GetValueOrDefault(conditionKey, -1);
    }

    /// <summary>Rebuilds the keys of all types. Of two types with the same key the later wins.</summary>
    public static void Bind(Content content)
    {
        typesByKey_ = [];
        foreach (ConditionTypesEntry type in content.GetMap<ConditionTypesEntry>().Values)
        {
            if (type.KeyId != null)
                typesByKey_[type.KeyId] = type.Id;
        }
    }

    private static string Join(ConditionTypesEntry type, int objectId) => objectId == 0 ? type.KeyId ?? "" : $"{type.KeyId}_{objectId}";

    [ResetsStatics]
    private static void ResetStatics() => typesByKey_ = null;
}
