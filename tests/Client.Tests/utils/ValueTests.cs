/*
 * Follows patch texts from their conversion into typed values to their assignment to members by
 * name, and checks the vector, colour and rotation helpers along with them. Conversion throws on a
 * bad number, while assignment turns failures into a log line and leaves the old value. The
 * conversion table compares exact values, so its fractions are ones a float can hold.
 */
using System.Numerics;
using ExceptionsModule;
using ObrelEngine.Utils;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Utils;

public sealed class ValueTests
{
    /// <summary>
    /// Bools are true for "1", not for "True". Vectors take a comma as decimal sign and a trailing
    /// f, and fall back to zero if a part is missing or not finite. An array type yields a single
    /// element, and a type without a conversion gets the text back unchanged.
    /// </summary>
    public static TheoryData<Type, string, object?> Patches => new()
    {
        { typeof(int), " 1,000 ", 1000 },
        { typeof(int), "1e3", 1000 },
        { typeof(int), "(7)", -7 },
        { typeof(float), "-1.5", -1.5f },
        { typeof(bool), "1", true },
        { typeof(bool), "True", false },
        { typeof(Vector3), "1,5;.5f;3", new Vector3(1.5f, 0.5f, 3) },
        { typeof(Vector3), "1;NaN;3", Vector3.Zero },
        { typeof(Vector2), "1", Vector2.Zero },
        { typeof(Vector4[]), "1;2;3;4", new Vector4(1, 2, 3, 4) },
        { typeof(Color), "#FF0000", new Color(1, 0, 0) },
        { typeof(string), "text", "text" },
        { typeof(string), "null", null },
        { typeof(long), "5", "5" },
    };

    [Theory]
    [MemberData(nameof(Patches))]
    public void PatchTextsBecomeValues(Type type, string text, object? value) => Assert.Equal(value, ReflectionUtils.Convert(type, text));

    /// <summary>
    /// A fraction is not rounded to fit an int, and infinity is no acceptable float although the
    /// parser knows the word.
    /// </summary>
    [Theory]
    [InlineData(typeof(int), "5.5")]
    [InlineData(typeof(int), "x")]
    [InlineData(typeof(float), "Infinity")]
    public void NumbersThatDoNotFitAreRefused(Type type, string text) => Assert.ThrowsAny<Exception>(() => ReflectionUtils.Convert(type, text));

    [Fact]
    public void PatchesReachPublicMembersOfTheClientAndWarnOfAllElse()
    {
        var row = new ExceptionsEntry();
        ReflectionUtils.SetValue(row, "EventCounter", "3");
        Assert.Equal(3, row.EventCounter);

        // Silent drops the failure here, whereas the lookup below throws for the same name.
        ReflectionUtils.SetValue(row, "Missing", "3", silent: true);
        Assert.Throws<ArgumentException>(() => ReflectionUtils.GetMemberInfo(row, "Missing"));
        // Capacity is public and writable, but its type does not belong to the client, so it is
        // not offered.
        Assert.Null(ReflectionUtils.GetMemberInfo(new List<int>(), "Capacity", silent: true));

        var lines = new List<string>();
        // The delegate is kept so that exactly this one can be removed from the static event
        // again.
        LogReceiver receive = (text, _, _) => lines.Add(text);
        EngineConsole.Received += receive;
        ReflectionUtils.SetValue(row, "intKey", "5");
        ReflectionUtils.SetValue(row, "EventCounter", "many");
        EngineConsole.Received -= receive;
        // One warning is for the member that can't be reached and one for the text that is no
        // number; the counter keeps its 3.
        Assert.Equal(2, lines.Count(line => line.Contains("Unable to apply patch ExceptionsEntry")));
        Assert.Equal(3, row.EventCounter);
    }

    [Fact]
    public void PatchesFillArraysOneByOne()
    {
        var marker = new DebugMethodAttribute();
        // Index 2 is set first and leaves three elements, the untouched ones at zero.
        ReflectionUtils.SetValue(marker, "color", "0.5", 2);
        Assert.Equal([0, 0, 0.5f], marker.color!);
        ReflectionUtils.SetValue(marker, "color", "1", 0);
        // Index 3 lies outside the array, which neither grows nor throws.
        ReflectionUtils.SetValue(marker, "color", "1", 3);
        Assert.Equal([1, 0, 0.5f], marker.color!);
    }

    /// <summary>
    /// Missing parts are zero and still count as success. A bad part fails, yet the parts before it
    /// stay in the result, so "1;x;3" leaves X at 1.
    /// </summary>
    [Theory]
    [InlineData("1;2", true, 1, 2, 0)]
    [InlineData("1;x;3", false, 1, 0, 0)]
    [InlineData("", false, 0, 0, 0)]
    public void FourPartsMayBeFewer(string text, bool parsed, float x, float y, float z)
    {
        Assert.Equal(parsed, Vector3Utils.TryParse4(text, out var value));
        Assert.Equal(new Vector4(x, y, z, 0), value);
    }

    [Fact]
    public void ColoursHaveSixOrEightDigits()
    {
        // The last pair is alpha, with hexadecimal 80 being 128 of 255. Six digits mean opaque,
        // and the leading # is optional.
        Assert.Equal(new Color(1, 0, 0, 128 / 255f), ColorUtils.HexToColor("#FF000080"));
        Assert.Equal(new Color(0, 1, 0), ColorUtils.HexToColor("00FF00"));
        Assert.Equal(Color.White, ColorUtils.HexToColor(""));
        Assert.Equal("FF800040", ColorUtils.ColorToHex(new Color32(255, 128, 0, 64), useAlpha: true));
        Assert.ThrowsAny<Exception>(() => ColorUtils.HexToColor("#12"));
        Assert.ThrowsAny<Exception>(() => ColorUtils.HexToColor("GG0000"));
    }

    [Fact]
    public void ThreeDigitsOfATinyNegativeNumberAreAPlainZero() =>
        Assert.Equal("0;-1.234;0", Vector3Utils.ToString3Digits(new Vector3(-0.0001f, -1.2345f, 0)));

    [Fact]
    public void ARotationFollowsItsTargetAndSurvivesNoRotation()
    {
        using var playground = new Playground();
        var target = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 2);
        var rotation = Quaternion.Identity;
        var speed = default(Quaternion);
        for (var i = 0; i < 60; i++)
            rotation = QuaternionExtensions.SmoothDamp(rotation, -target, ref speed, 0.1f);
        Assert.True(MathF.Abs(Quaternion.Dot(rotation, target)) > 0.999f);

        // A zero quaternion can't be normalised; the result and the speed must stay zero instead
        // of becoming NaN.
        Assert.Equal(default, QuaternionExtensions.SmoothDamp(default, default, ref speed, 0.1f));
        Assert.Equal(default, speed);
    }
}
