namespace Vantel.Amf;

public enum AmfTraitsKind
{
    Static = 0,

    /// <summary>Objects may have further members that each of them names itself.</summary>
    Dynamic = 1,

    /// <summary>The class serializes itself in a format of its own.</summary>
    Externalizable = 2,
}

/// <summary>Describes the objects of one class: its name, empty for anonymous ones, and the members that all of them have.</summary>
public sealed class AmfTraits(string className, AmfTraitsKind kind, string[] memberNames) : IEquatable<AmfTraits>
{
    public string ClassName { get; } = className;

    public AmfTraitsKind Kind { get; } = kind;

    /// <summary>The names of the fixed members, in the order in which their values are written.</summary>
    public string[] MemberNames { get; } = memberNames;

    public bool Equals(AmfTraits? other) =>
        other != null && ClassName == other.ClassName && Kind == other.Kind && MemberNames.AsSpan().SequenceEqual(other.MemberNames);

    public override bool Equals(object? other) => Equals(other as AmfTraits);

    public override int GetHashCode() =>
        MemberNames.Aggregate(ClassName.GetHashCode() ^ (int)Kind, (hash, name) => hash ^ name.GetHashCode());
}
