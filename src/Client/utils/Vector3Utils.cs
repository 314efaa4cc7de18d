using System.Globalization;
using System.Numerics;

/// <summary>Parses and formats vectors ("1.5;0;-2"), and has small vector operations.</summary>
public static class Vector3Utils
{
    public const char PARSE_SPLIT_CHAR = ';';

    private const string SevenDigits = "G7";
    private const float SamePlace = 0.00001f;

    /// <summary>Parses a number with a point or a comma as the decimal separator. Throws for anything but a finite number.</summary>
    public static float FloatParse(string source) =>
        TryFloatParse(source, out var number) ? number : throw new FormatException($"\"{source}\" is no finite number.");

    public static bool TryFloatParse(string source, out float number)
    {
        var text = source.EndsWith('f') ? source[..^1] : source;
        return float.TryParse(text.Replace(',', '.'), NumberStyles.Any, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);
    }

    public static string ToString(Vector4 vector) => $"{Text(vector.X)};{Text(vector.Y)};{Text(vector.Z)};{Text(vector.W)}";

    public static string ToString(Vector3 vector) => $"{Text(vector.X)};{Text(vector.Y)};{Text(vector.Z)}";

    public static string ToString(Vector2 vector) => $"{Text(vector.X)};{Text(vector.Y)}";

    public static string ToString3Digits(Vector3 vector) => ToString(new Vector3(Round(vector.X), Round(vector.Y), Round(vector.Z)));

    /// <summary>Truncates to three decimal places. Adding 0 turns a negative zero, which prints as "-0", into a plain one.</summary>
    public static float Round(float f) => MathF.Truncate(f * 1000) / 1000 + 0f;

    public static Vector2 SafeParse2(string? source, char splitChar = PARSE_SPLIT_CHAR) =>
        TryParse(source, out Vector2 value, splitChar) ? value : Vector2.Zero;

    public static Vector3 SafeParse3(string? source, char splitChar = PARSE_SPLIT_CHAR) =>
        TryParse(source, out Vector3 value, splitChar) ? value : Vector3.Zero;

    public static Vector4 SafeParse4(string? source, char splitChar = PARSE_SPLIT_CHAR) =>
        TryParse(source, splitChar, 4, out var value) ? value : Vector4.Zero;

    /// <summary>Parses a vector. On failure, the value holds the components parsed so far.</summary>
    public static bool TryParse(string? source, out Vector4 value, char splitChar = PARSE_SPLIT_CHAR) => TryParse(source, splitChar, 4, out value);

    /// <summary>Parses a vector. On failure, the value holds the components parsed so far.</summary>
    public static bool TryParse(string? source, out Vector3 value, char splitChar = PARSE_SPLIT_CHAR)
    {
        var parsed = TryParse(source, splitChar, 3, out var found);
        value = new Vector3(found.X, found.Y, found.Z);
        return parsed;
    }

    /// <summary>Parses a vector. On failure, the value holds the components parsed so far.</summary>
    public static bool TryParse(string? source, out Vector2 value, char splitChar = PARSE_SPLIT_CHAR)
    {
        var parsed = TryParse(source, splitChar, 2, out var found);
        value = new Vector2(found.X, found.Y);
        return parsed;
    }

    /// <summary>Parses a vector whose parts must all be numbers. Missing ones stay zero, those beyond the fourth are ignored.</summary>
    public static bool TryParse4(string? source, out Vector4 result, char splitChar = PARSE_SPLIT_CHAR) =>
        TryParse(source, splitChar, string.IsNullOrEmpty(source) ? 0 : source.AsSpan().Count(splitChar) + 1, out result);

    public static Vector3 ResetX(Vector3 vec) => vec with { X = 0 };

    public static Vector3 ResetY(Vector3 vec) => vec with { Y = 0 };

    public static Vector3 ResetZ(Vector3 vec) => vec with { Z = 0 };

    public static Vector3 MoveX(Vector3 vector, float amount) => vector with { X = vector.X + amount };

    public static Vector3 MoveY(Vector3 vector, float amount) => vector with { Y = vector.Y + amount };

    public static Vector3 MoveZ(Vector3 vector, float amount) => vector with { Z = vector.Z + amount };

    public static Vector3 AddSize(Vector3 vec, float size) => vec + new Vector3(size);

    public static Vector3 CenterVoxel(Vector3 pos) => pos + new Vector3(0.5f);

    public static Vector3 CenterVoxelHorizontally(Vector3 pos) => pos + new Vector3(0.5f, 0, 0.5f);

    /// <summary>Rounds each component; halves round to even.</summary>
    public static Vector3 RoundTo(Vector3 source, int to) =>
        new(MathF.Round(source.X, to), MathF.Round(source.Y, to), MathF.Round(source.Z, to));

    public static float GetDistance(Vector3 from, Vector3 to) => Vector3.Distance(from, to);

    /// <summary>The unit vector from one point to the other; zero when they are no more than 0.00001 apart.</summary>
    public static Vector3 Direction(Vector3 from, Vector3 to) => GetDistance(from, to) is > 1e-5f and var distance ? (to - from) / distance : Vector3.Zero;

    /// <summary>The squared horizontal distance, ignoring height.</summary>
    public static float GroundDistanceSquared(Vector3 from, Vector3 to) => Vector3.DistanceSquared(from, to with { Y = from.Y });

    public static bool CheckIfWithinDistance(Vector3 position, Vector3 target, float distance) =>
        Vector3.DistanceSquared(position, target) <= distance * distance;

    public static bool IsMovedHorizontally(Vector3 posFrom, Vector3 posTo, float distance) =>
        MathF.Abs(posTo.X - posFrom.X) >= distance || MathF.Abs(posTo.Z - posFrom.Z) >= distance;

    /// <summary>True when the yaws differ by at least the angle. Degrees do not wrap around: 359 and 1 differ by 358.</summary>
    public static bool IsRotatedHorizontally(Vector3 rotFrom, Vector3 rotTo, float angle) => MathF.Abs(rotTo.Y - rotFrom.Y) >= angle;

    /// <summary>Clamps a position to the circle around the start.</summary>
    public static Vector2 RestrictPos(Vector2 startPos, Vector2 newPos, float maxDistance)
    {
        var distance = Vector2.Distance(startPos, newPos);
        if (distance < SamePlace)
            return startPos;
        return distance <= maxDistance ? newPos : startPos + (newPos - startPos) * (maxDistance / distance);
    }

    private static string Text(float number) => number.ToString(SevenDigits, CultureInfo.InvariantCulture);

    private static bool TryParse(string? source, char splitChar, int count, out Vector4 value)
    {
        value = Vector4.Zero;
        if (string.IsNullOrEmpty(source))
            return false;

        var parts = source.Split(splitChar);
        for (var i = 0; i < count; i++)
        {
            if (i == parts.Length || !TryFloatParse(parts[i], out var number))
                return false;
            if (i < 4)
                value[i] = number;
        }

        return true;
    }
}
