/*
 * Turns a setting's text into numbers, either strictly or leniently. The strict way needs a given
 * number of parts and reads just those: TryConvert returns null on the first bad part, and the
 * public Read overloads, which pass their defaults as an array, then get all of those defaults
 * back through FallBack, which also reports the text. The lenient way, TryParseAll, takes any
 * number of parts and drops those that don't parse. Both split with TrySplit and parse in the
 * invariant format, and no state is kept between calls.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;

namespace ContentSettingsModule;

/// <summary>Reads settings whose value is a list of numbers, such as "1;2.5;4".</summary>
public static class ContentSettingsParser
{
    public const char TEXT_VALUES_SEPARATOR = ';';
    /// <summary>
    /// Parsing takes its decimal point from formatInfo_, so changing this constant alone does not
    /// change which texts are accepted.
    /// </summary>
    public const char DECIMAL_SEPARATOR = '.';

    /// <summary>
    /// The invariant format makes "2.5" read the same on every device, whatever its language; the
    /// current culture might expect a comma there.
    /// </summary>
    private static NumberFormatInfo formatInfo_ => NumberFormatInfo.InvariantInfo;

    /// <summary>Splits the text at its separators, keeping empty parts.</summary>
    public static string[] Split(string text) => text.Split(TEXT_VALUES_SEPARATOR);

    /// <summary>Splits the text; null when it has fewer than <paramref name="size"/> parts.</summary>
    public static string[]? TrySplit(string? text, int size)
    {
        // Splitting an empty text gives one empty part, which would pass for size 1. Stopping here
        // lets callers treat empty like null, so TryParseIntArray does not report an empty
        // setting.
        if (string.IsNullOrEmpty(text))
            return null;
        var parts = Split(text);
        // Surplus parts stay in the result: "1;2;3" with size 2 gives three parts, so callers must
        // not take the array's length for the size.
        return parts.Length >= size ? parts : null;
    }

    /// <summary>Parses the first <paramref name="size"/> parts; null unless each of them is a number.</summary>
    public static float[]? TryConvertToFloatArray(string? text, int size) => TryConvert<float>(text, size, NumberStyles.Float);

    /// <inheritdoc cref="TryConvertToFloatArray"/>
    public static int[]? TryConvertToIntArray(string? text, int size) => TryConvert<int>(text, size, NumberStyles.Number);

    /// <summary>Parses the parts that are numbers, and reports the others. False when none is a number.</summary>
    public static bool TryParseIntArray(string? text, [NotNullWhen(true)] out int[]? array) =>
        TryParseAll(text, NumberStyles.Integer, report: true, out array);

    /// <summary>Parses the parts that are numbers. False when none is a number.</summary>
    public static bool TryParseFloatArray(string? text, [NotNullWhen(true)] out float[]? array) =>
        TryParseAll(text, NumberStyles.Float, report: false, out array);

    // Each Read fills all its outputs from the text, or else all with their defaults.
    public static void Read(string? data, out int a, int aDefault, out int b, int bDefault)
    {
        // The array's element type picks the private int or float overload, and its length sets
        // how many parts the text must have. The order of the defaults must match the order of the
        // outputs.
        var read = Read(data, [aDefault, bDefault]);
        (a, b) = (read[0], read[1]);
    }

    public static void Read(string? data, out int a, int aDefault, out int b, int bDefault, out int c, int cDefault)
    {
        var read = Read(data, [aDefault, bDefault, cDefault]);
        (a, b, c) = (read[0], read[1], read[2]);
    }

    public static void Read(
        string? data,
        out int a, int aDefault, out int b, int bDefault, out int c, int cDefault,
        out int d, int dDefault)
    {
        var read = Read(data, [aDefault, bDefault, cDefault, dDefault]);
        (a, b, c, d) = (read[0], read[1], read[2], read[3]);
    }

    public static void Read(
        string? data,
        out int a, int aDefault, out int b, int bDefault, out int c, int cDefault,
        out int d, int dDefault, out int e, int eDefault, out int f, int fDefault)
    {
        var read = Read(data, [aDefault, bDefault, cDefault, dDefault, eDefault, fDefault]);
        (a, b, c, d, e, f) = (read[0], read[1], read[2], read[3], read[4], read[5]);
    }

    /// <summary>
    /// The types of the out variables tell this overload from the int one. For "1;2.5" this one
    /// gives 1 and 2.5, while the int one gives both defaults, as 2.5 is no int.
    /// </summary>
    public static void Read(string? data, out float a, float aDefault, out float b, float bDefault)
    {
        var read = Read(data, [aDefault, bDefault]);
        (a, b) = (read[0], read[1]);
    }

    public static void Read(string? data, out float a, float aDefault, out float b, float bDefault, out float c, float cDefault)
    {
        var read = Read(data, [aDefault, bDefault, cDefault]);
        (a, b, c) = (read[0], read[1], read[2]);
    }

    public static void Read(
        string? data,
        out float a, float aDefault, out float b, float bDefault, out float c, float cDefault,
        out float d, float dDefault)
    {
        var read = Read(data, [aDefault, bDefault, cDefault, dDefault]);
        (a, b, c, d) = (read[0], read[1], read[2], read[3]);
    }

    public static void Read(
        string? data,
        out float a, float aDefault, out float b, float bDefault, out float c, float cDefault,
        out float d, float dDefault, out float e, float eDefault)
    {
        var read = Read(data, [aDefault, bDefault, cDefault, dDefault, eDefault]);
        (a, b, c, d, e) = (read[0], read[1], read[2], read[3], read[4]);
    }

    public static void Read(
        string? data,
        out float a, float aDefault, out float b, float bDefault, out float c, float cDefault,
        out float d, float dDefault, out float e, float eDefault, out float f, float fDefault)
    {
        var read = Read(data, [aDefault, bDefault, cDefault, dDefault, eDefault, fDefault]);
        (a, b, c, d, e, f) = (read[0], read[1], read[2], read[3], read[4], read[5]);
    }

    public static void Read(
        string? data,
        out float a, float aDefault, out float b, float bDefault, out float c, float cDefault,
        out float d, float dDefault, out float e, float eDefault, out float f, float fDefault,
        out float g, float gDefault)
    {
        var read = Read(data, [aDefault, bDefault, cDefault, dDefault, eDefault, fDefault, gDefault]);
        (a, b, c, d, e, f, g) = (read[0], read[1], read[2], read[3], read[4], read[5], read[6]);
    }

    public static void Read(
        string? data,
        out float a, float aDefault, out float b, float bDefault, out float c, float cDefault,
        out float d, float dDefault, out float e, float eDefault, out float f, float fDefault,
        out float g, float gDefault, out float h, float hDefault)
    {
        var read = Read(data, [aDefault, bDefault, cDefault, dDefault, eDefault, fDefault, gDefault, hDefault]);
        (a, b, c, d, e, f, g, h) = (read[0], read[1], read[2], read[3], read[4], read[5], read[6], read[7]);
    }

    public static void Read(
        string? data,
        out float a, float aDefault, out float b, float bDefault, out float c, float cDefault,
        out float d, float dDefault, out float e, float eDefault, out float f, float fDefault,
        out float g, float gDefault, out float h, float hDefault, out float i, float iDefault)
    {
        // All nine parts are required: a text with eight valid numbers gives nine defaults, not
        // eight numbers and one default. Adding an output to a setting therefore means extending
        // its text too.
        var read = Read(data, [aDefault, bDefault, cDefault, dDefault, eDefault, fDefault, gDefault, hDefault, iDefault]);
        (a, b, c, d, e, f, g, h, i) = (read[0], read[1], read[2], read[3], read[4], read[5], read[6], read[7], read[8]);
    }

    /// <summary>
    /// With defaults 1 and 2, "5;x" gives 1 and 2, not 5 and 2. NumberStyles.Number also lets ints
    /// have thousands separators and a zero fraction: "1,5" is 15 and "2.0" is 2.
    /// </summary>
    private static int[] Read(string? data, int[] defaults) => TryConvertToIntArray(data, defaults.Length) ?? FallBack(data, defaults);

    /// <summary>
    /// NumberStyles.Float takes exponents, such as "1e3", but no thousands separators, so a part
    /// like "1,5" sends the whole text to the defaults.
    /// </summary>
    private static float[] Read(string? data, float[] defaults) => TryConvertToFloatArray(data, defaults.Length) ?? FallBack(data, defaults);

    /// <summary>
    /// Reports on null and empty texts as well, so a setting that is merely absent shows up in the
    /// reports on each Read. The returned array is the one that the caller has just built.
    /// </summary>
    private static T[] FallBack<T>(string? data, T[] defaults)
    {
        Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, "Content settings parser", data: "Cant read content " + data);
        return defaults;
    }

    private static T[]? TryConvert<T>(string? text, int size, NumberStyles style) where T : struct, INumber<T>
    {
        if (TrySplit(text, size) is not { } parts)
            return null;
        var numbers = new T[size];
        // Stops at size, so surplus parts are not even parsed: "1;2;x" with size 2 gives 1 and 2.
        for (var i = 0; i < size; i++)
        {
            if (!T.TryParse(parts[i], style, formatInfo_, out numbers[i]))
                return null;
        }

        return numbers;
    }

    /// <summary>
    /// Dropped parts leave no gap: "1;x;3" gives 1 and 3, so an index in the array may differ from
    /// the one in the text. Use the strict methods where position has a meaning.
    /// </summary>
    private static bool TryParseAll<T>(string? text, NumberStyles style, bool report, [NotNullWhen(true)] out T[]? array)
        where T : struct, INumber<T>
    {
        var numbers = new List<T>();
        // Null or empty text becomes an empty sequence, which gives false without a report. Index
        // counts dropped parts too, so the reported index is the position in the text.
        foreach (var (index, part) in (TrySplit(text, 1) ?? []).Index())
        {
            if (T.TryParse(part, style, formatInfo_, out var number))
                numbers.Add(number);
            else if (report)
                Exc.Report(ExcMap.RUNTIME_WARNING, $"Could not parse int sequence correctly: [{text}] Problematic value is [{part}] with index of [{index}]");
        }

        // Null rather than an empty array, so a caller that gets true has at least one number.
        array = numbers.Count > 0 ? [.. numbers] : null;
        return array is not null;
    }
}
