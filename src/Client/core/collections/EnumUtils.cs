using System.Numerics;

namespace ObrelEngine.Utils;

/// <summary>Bit flags of enumerations, whose values are read as 32-bit integers.</summary>
public static class EnumUtils
{
    /// <summary>True when the filter holds every bit of the value; 0 is in every filter.</summary>
    public static bool Contains(int filter, int value) => (value & ~filter) == 0;

    public static bool Contains(object filter, object value) => Contains(Convert.ToInt32(filter), Convert.ToInt32(value));

    public static bool IsPowerOfTwo(int i) => BitOperations.PopCount((uint)i) == 1;

    public static bool IsPowerOfTwo(object value) => IsPowerOfTwo(Convert.ToInt32(value));

    /// <summary>The index of the highest set bit of a positive value.</summary>
    public static int WhatPowerOfTwo(int value) => BitOperations.Log2((uint)value);

    public static void SetByMask(ref int data, int mask, bool value) => data = value ? data | mask : data & ~mask;

    public static void SetByIndex(ref int data, int index, bool value) => SetByMask(ref data, 1 << index, value);

    public static T1[] GetFlags<T1>() where T1 : struct, Enum => Enum.GetValues<T1>();

    /// <summary>The declared values that are single bits.</summary>
    public static IEnumerable<T1> GetFlagValues<T1>() where T1 : struct, Enum =>
        GetFlags<T1>().Where(value => IsPowerOfTwo(value));

    public static IEnumerable<T1> GetFlagValuesIn<T1>(T1 filter) where T1 : struct, Enum =>
        GetFlagValues<T1>().Where(value => Contains(filter, value));

    public static T Parse<T>(string source) where T : struct, Enum => Enum.Parse<T>(source);

    public static bool TryParse<T>(string? source, out T result, T defaultValue) where T : struct, Enum
    {
        if (Enum.TryParse(source, out result))
            return true;
        result = defaultValue;
        return false;
    }

    public static bool TryParse<T>(string? source, out T result) where T : struct, Enum => TryParse(source, out result, default);
}
