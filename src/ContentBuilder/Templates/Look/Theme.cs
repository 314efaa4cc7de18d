/*
 * Loads the interface's look from JSON and refuses it as a whole if a list has the wrong length or
 * a number is out of range. The converter of Hex runs while the JSON is read, so a malformed
 * colour fails before the checks in Read begin. Those checks then go through every rule, report
 * each broken one at its line in the theme, and only at the end decide between the theme and null.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quarn.ContentBuilder.Templates;

/// <summary>The colours, sizes and times of the interface.</summary>
internal sealed record Theme(ThemeColours Colours, ThemeShapes Shapes, ThemeType Type, ThemeSeconds Seconds)
{
    public const string File = "interface/theme.json";

    /// <summary>
    /// Painter.Sheet takes the colour of contour n from Lines[n - 1], so this is also the highest
    /// number of contours that a sheet can have.
    /// </summary>
    private const int Lines = 3;
    private const int LoadingColours = 6;

    /// <summary>Reads the theme. Reports a problem and returns null if it is unusable.</summary>
    public static Theme? Read(Sources sources)
    {
        if (sources.Read<Theme>(File) is not { } theme)
            return null;
        // Require clears this and never sets it again, so the checks go on after a failure and one
        // run reports every problem.
        bool isSound = true;
        Require(theme.Colours.Lines.Length == Lines, $"lines has {theme.Colours.Lines.Length} colours. Name {Lines}.", "colours", "lines");
        Require(theme.Colours.Loading.Length == LoadingColours, $"loading has {theme.Colours.Loading.Length} colours. Name {LoadingColours}.", "colours", "loading");
        foreach (var (group, numbers) in new (string, object)[] { ("shapes", theme.Shapes), ("type", theme.Type), ("seconds", theme.Seconds) })
        {
            // Only public properties are returned, which keeps out the record's own
            // EqualityContract. A number added to one of these records is checked without a change
            // here.
            foreach (var member in numbers.GetType().GetProperties())
            {
                // The name has to match the key in the JSON, as it also leads to the line:
                // ButtonEdge becomes buttonEdge.
                string name = JsonNamingPolicy.CamelCase.ConvertName(member.Name);
                float value = Convert.ToSingle(member.GetValue(numbers), CultureInfo.InvariantCulture);
                Require(value is > 0 and <= 200, FormattableString.Invariant($"{name} is {value}. Make it more than 0 and at most 200."), group, name);
            }
        }

        return isSound ? theme : null;

        void Require(bool holds, string problem, params ReadOnlySpan<object> path)
        {
            if (!holds)
                sources.Problems.Add(File, sources.LineOf(File, path), problem);
            isSound &= holds;
        }
    }
}

/// <summary>
/// Lines runs from the inside outwards: index 0 is the contour next to the sheet's face.
/// </summary>
internal sealed record ThemeColours(
    Hex Paper, Hex[] Lines, Hex Ink, Hex QuietInk, Hex Note, Hex Deep, TopAndEdge MainButton, TopAndEdge Button, TopAndEdge Disabled,
    TopAndEdge Attack, TopAndEdge Base, TopAndEdge Danger, TopAndEdge FullCargo, SortedDictionary<int, TopAndEdge> Cargo, Hex[] Loading);

/// <summary>
/// With a Line of 4 and a LineGap of 6, three contours reach 3 * 4 + 2 * 6 = 24.
/// </summary>
internal sealed record ThemeShapes(int Line, int LineGap, int WindowRadius, int Radius, int ButtonEdge, int Pressed, float PlateTop, int Margin, float Outline)
{
    /// <summary>How far so many contour lines reach beyond their paper.</summary>
    public int Reach(int lines) => lines == 0 ? 0 : lines * Line + (lines - 1) * LineGap;
}

/// <summary>Font sizes.</summary>
internal sealed record ThemeType(float Reward, float Play, float Heading, float Number, float Button, float Text, float Smallest);

/// <summary>Durations of the interface's animations, in seconds.</summary>
internal sealed record ThemeSeconds(float Step, float Plate, float Floating);

/// <summary>The two colours of a plate: its top face and its edge.</summary>
internal sealed record TopAndEdge(Hex Top, Hex Edge);

/// <summary>A colour that is written as six hexadecimal digits.</summary>
[JsonConverter(typeof(Converter))]
internal readonly record struct Hex(Color32 Value)
{
    public static implicit operator Color(Hex colour) => colour.Value;

    private sealed class Converter : JsonConverter<Hex>
    {
        public override Hex Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            // "FFC93C" gives 255, 201 and 60, as each cast to byte drops the higher digits. The
            // length check refuses "FFF" and "#FFC93C", and a null text fails it too.
            string? text = reader.GetString();
            return text?.Length == 6 && int.TryParse(text, NumberStyles.AllowHexSpecifier, null, out int rgb)
                ? new Hex(new Color32((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb))
                : throw new JsonException($"\"{text}\" is no colour. Write six hexadecimal digits, such as \"FFC93C\".");
        }

        public override void Write(Utf8JsonWriter writer, Hex value, JsonSerializerOptions options) =>
            writer.WriteStringValue(ColorUtils.ColorToHex(value.Value));
    }
}
