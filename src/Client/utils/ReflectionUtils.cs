using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;

/// <summary>Finds members of loaded objects by name, and converts and sets the values that patches give as text.</summary>
public static class ReflectionUtils
{
    private const BindingFlags OwnMembers = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    private static readonly Assembly[] open_ = [typeof(EngineObject).Assembly, typeof(ReflectionUtils).Assembly];
    private static readonly ConcurrentDictionary<(Type Type, string Name), MemberInfo?> members_ = new();

    /// <summary>
    /// A public property or field. Patches come from outside, so only what the engine's and the client's types declare
    /// can be reached.
    /// </summary>
    /// <param name="silent">Returns null for a missing member instead of throwing.</param>
    public static IMemberInfo? GetMemberInfo(object obj, string name, bool silent = false) =>
        members_.GetOrAdd((obj.GetType(), name), static key => Find(key.Type, key.Name)) switch
        {
            PropertyInfo property => new PropertyInfoWrapper(obj, property),
            FieldInfo field => new FieldInfoWrapper(obj, field),
            _ when silent => null,
            _ => throw new ArgumentException($"unknown prop {name} in {obj.GetType().Name}"),
        };

    /// <summary>Converts a patch's text to a value of this type, or of an array's element type.</summary>
    public static object? Convert(Type keyType, string source)
    {
        var type = keyType.IsArray ? keyType.GetElementType()! : keyType;
        if (source == "null")
            return null;
        if (type == typeof(int))
            return int.Parse(source, NumberStyles.Any, CultureInfo.InvariantCulture);
        if (type == typeof(float))
            return ToFloat(source);
        if (type == typeof(bool))
            return source is "1" or "true";
        if (type == typeof(Vector2))
            return Vector3Utils.SafeParse2(source);
        if (type == typeof(Vector3))
            return Vector3Utils.SafeParse3(source);
        if (type == typeof(Vector4))
            return Vector3Utils.SafeParse4(source);
        if (type == typeof(Color))
            return ColorUtils.HexToColor(source);
        if (type == typeof(SceneObject))
            return Scenes.Find(source);
        if (typeof(Component).IsAssignableFrom(type))
            return Scenes.Find(source)?.GetComponent(type);
        return source;
    }

    /// <summary>Writes a value into a member, or into one element of an array. A failure makes a warning.</summary>
    public static void SetValue(object instance, string fieldName, string value, int? index = null, bool silent = false)
    {
        try
        {
            if (GetMemberInfo(instance, fieldName, silent) is not { } member)
                return;

            var converted = Convert(member.Type, value);
            if (!member.Type.IsArray)
            {
                member.SetValue(converted);
                return;
            }

            index ??= 0;
            var array = (Array?)member.GetValue();
            if (array is null)
            {
                array = Array.CreateInstance(member.Type.GetElementType()!, index.Value + 1);
                member.SetValue(array);
            }

            array.SetValue(converted, index.Value);
        }
        catch (Exception exception)
        {
            Log.Warning("Unable to apply patch {0}.{1} = {2} {3}", ExceptionArgs.TextOf(instance), fieldName, value, index);
            Log.Info("{0}", exception.Message);
        }
    }

    private static MemberInfo? Find(Type type, string name) =>
        Bases(type).Select(part => (MemberInfo?)part.GetProperty(name, OwnMembers)).FirstOrDefault(found => found is not null)
        ?? Bases(type).Select(part => part.GetField(name, OwnMembers)).FirstOrDefault(found => found is not null);

    private static IEnumerable<Type> Bases(Type type)
    {
        for (var part = type; part is not null; part = part.BaseType)
        {
            if (open_.Contains(part.Assembly))
                yield return part;
        }
    }

    private static float ToFloat(string source)
    {
        var number = float.Parse(source, NumberStyles.Any, CultureInfo.InvariantCulture);
        return float.IsFinite(number) ? number : throw new FormatException($"\"{source}\" is no finite number.");
    }
}
