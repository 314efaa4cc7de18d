namespace Conditions;

/// <summary>One requirement, in the form that all kinds of them share.</summary>
public interface IRequirementsEntry
{
    int Id { get; }

    string? RequirementId { get; }

    int Key1 { get; }

    float Value { get; }

    float Value2 { get; }

    float SortVal { get; }

    string? Description { get; }
}
