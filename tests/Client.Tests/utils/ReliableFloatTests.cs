/*
 * Fixes the arithmetic of a decimal number held as a long in units of 1/10000, so 1.05 is raw
 * 10500. The tests compare the raw value where precision or overflow matters and the text where
 * formatting does.
 */
namespace Quarn.Client.Tests.Utils;

public sealed class ReliableFloatTests
{
    /// <summary>
    /// Spaces are skipped and digits after the fourth decimal are cut, not rounded: "1.01234"
    /// becomes 10123. An empty text counts as zero here.
    /// </summary>
    [Theory]
    [InlineData("1.05", 10500)]
    [InlineData("-0.5", -5000)]
    [InlineData("-.5", -5000)]
    [InlineData(" 1 . 5 ", 15000)]
    [InlineData("5.", 50000)]
    [InlineData("1.10000", 11000)]
    [InlineData("1.01234", 10123)]
    [InlineData("0.0000001", 0)]
    [InlineData("1,000.5", 10000)] // the comma separates the fraction, too
    [InlineData("", 0)]
    public void TextsAreReadDigitByDigit(string text, long raw) => Assert.Equal(raw, ReliableFloat.Parse(text).value);

    /// <summary>
    /// 3000000000 is refused because of its size, although a long could hold it.
    /// </summary>
    [Theory]
    [InlineData("x")]
    [InlineData("1.2x")]
    [InlineData("1.-2")]
    [InlineData("3000000000")]
    public void OtherTextsAreRefused(string text)
    {
        Assert.False(ReliableFloat.TryParse(text, out _));
        // SafeParse turns the refusal into zero, so its callers can't tell a bad text from a real
        // zero.
        Assert.Equal(ReliableFloat.zero, ReliableFloat.SafeParse(text));
    }

    [Theory]
    [InlineData(10500, "1.05")]
    [InlineData(5, "0.0005")]
    [InlineData(-500, "-0.05")]
    [InlineData(-15000, "-1.5")]
    [InlineData(20000, "2")]
    public void TextsHaveNoSpareZeros(long raw, string text) => Assert.Equal(text, new ReliableFloat(raw).ToString());

    [Fact]
    public void AnIntegerIsANumberAndALongIsRaw()
    {
        // The literal's type picks the conversion: an int is scaled by 10000, while a long is
        // taken as raw units. Changing 5 to 5L thus divides the value by 10000.
        ReliableFloat number = 5;
        ReliableFloat raw = 5L;
        // 0.009f lies slightly below 0.009, so it is cut to raw 89.
        Assert.Equal(("5", "0.0005", "0.0089"), (number.ToString(), raw.ToString(), new ReliableFloat(0.009f).ToString()));
        Assert.Equal("+0.1234", new ReliableFloat(1234L).ToString(plusForPositive: true));
    }

    /// <summary>
    /// The exact result is a * b / 10000. In the last case a * b is -10^22, beyond a long, though
    /// the final -10^18 fits.
    /// </summary>
    [Theory]
    [InlineData(15000, 25000, 37500)]
    [InlineData(-15000, 25000, -37500)]
    [InlineData(1, 1, 0)]
    [InlineData(4_000_000_000, 20000, 8_000_000_000)] // one operand is reduced
    [InlineData(-4_000_000_000, 20000, -8_000_000_000)]
    [InlineData(-5_000_000_000_000, 2_000_000_000, -1_000_000_000_000_000_000)]
    public void ProductsKeepTheirSizeAndSign(long a, long b, long product) =>
        Assert.Equal(product, (new ReliableFloat(a) * new ReliableFloat(b)).value);

    /// <summary>
    /// Dividing by zero gives zero instead of throwing. Above the limit the division comes before
    /// the scaling, so only the whole number 46116860184 is left of the quotient.
    /// </summary>
    [Theory]
    [InlineData(10000, 30000, 3333)]
    [InlineData(10000, 0, 0)]
    [InlineData(ReliableFloat.MAX_DIVISION_VALUE + 1, 20000, 461168601840000)] // the quotient loses its fraction
    public void Quotients(long a, long b, long quotient) =>
        Assert.Equal(quotient, (new ReliableFloat(a) / new ReliableFloat(b)).value);

    /// <summary>
    /// Floor cuts toward zero, so -1.5 gives -1. Round takes halves away from zero, and Edge does
    /// so with any fraction: 2.4999 gives 3 and -1.5 gives -2.
    /// </summary>
    [Theory]
    [InlineData(25000, 2, 3, 3, 3)]
    [InlineData(24999, 2, 3, 2, 3)]
    [InlineData(-15000, -1, 0, -2, -2)]
    [InlineData(-20000, -2, -2, -2, -2)]
    public void Roundings(long raw, int floor, int ceil, int round, int edge)
    {
        var number = new ReliableFloat(raw);
        Assert.Equal((floor, ceil, round, edge), (number.ResultIntFloor, number.ResultIntCeil, number.ResultIntRound, number.ResultIntEdge));
    }
}
