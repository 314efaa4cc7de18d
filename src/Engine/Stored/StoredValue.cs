using System.Collections;
using System.Reflection;

namespace Quarn.Engine;

/// <summary>How one kind of value is copied, written and read.</summary>
internal abstract class StoredValue
{
    public abstract object? Copy(object? value, CopyMap map);

    public static StoredValue Of(Type type, string place)
    {
        if (type.IsPrimitive || type.IsEnum || type == typeof(string))
            return new PlainValue();
        if (typeof(EngineObject).IsAssignableFrom(type))
            return new ReferenceValue();
        if (type.IsArray && type.GetArrayRank() == 1)
            return new ArrayValue(type.GetElementType()!, place);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return new ListValue(type, place);
        if (type.IsValueType)
            return new StructValue(type, place);
        if (type.IsClass && !type.IsAbstract && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) != null && StoredType.Of(type).Fields.Length > 0)
            return new ClassValue(type);
        throw new NotSupportedException($"{place} cannot be stored: {type} is no plain class with stored fields and a constructor without parameters.");
    }

    private sealed class PlainValue : StoredValue
    {
        public override object? Copy(object? value, CopyMap map) => value;
    }

    private sealed class ReferenceValue : StoredValue
    {
        public override object? Copy(object? value, CopyMap map) => map.Of((EngineObject?)value);
    }

    private sealed class ArrayValue(Type elementType, string place) : StoredValue
    {
        private readonly StoredValue element = Of(elementType, place);

        public override object? Copy(object? value, CopyMap map)
        {
            if (value is not Array source)
                return null;
            if (element is PlainValue)
                return source.Clone();
            var target = Array.CreateInstance(elementType, source.Length);
            for (int i = 0; i < source.Length; i++)
                target.SetValue(element.Copy(source.GetValue(i), map), i);
            return target;
        }
    }

    private sealed class ListValue(Type listType, string place) : StoredValue
    {
        private readonly StoredValue element = Of(listType.GetGenericArguments()[0], place);

        public override object? Copy(object? value, CopyMap map)
        {
            if (value is not IList source)
                return null;
            var target = (IList)Activator.CreateInstance(listType, source.Count)!;
            foreach (object? item in source)
                target.Add(element.Copy(item, map));
            return target;
        }
    }

    /// <summary>All fields of a struct are stored, marked or not.</summary>
    private sealed class StructValue : StoredValue
    {
        private readonly StoredField[] fields;
        private readonly bool isPlain;

        public StructValue(Type type, string place)
        {
            fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Select(field => new StoredField(field)).ToArray();
            isPlain = Array.TrueForAll(fields, field => field.Value is PlainValue or StructValue { isPlain: true });
        }

        public override object? Copy(object? value, CopyMap map)
        {
            if (isPlain)
                return value;
            object target = System.Runtime.CompilerServices.RuntimeHelpers.GetUninitializedObject(value!.GetType());
            foreach (StoredField field in fields)
                field.Copy(value, target, map);
            return target;
        }
    }

    private sealed class ClassValue(Type type) : StoredValue
    {
        public override object? Copy(object? value, CopyMap map)
        {
            if (value == null)
                return null;
            object target = Activator.CreateInstance(type, nonPublic: true)!;
            StoredType.Of(type).Copy(value, target, map);
            return target;
        }
    }
}
