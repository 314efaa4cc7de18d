/*
 * Checks how a label measures, shrinks and draws its text, and how a row layout follows when that
 * text or one of its sprites changes. The tests build nodes under the fixture's canvas root,
 * change a label and then read sizes or positions back, often with no frame in between, so a stale
 * value would show. Expected sizes are ratios to an earlier measurement and not fixed numbers,
 * which keeps the tests independent of the font's real metrics.
 */
using System.Numerics;
using Quarn.Engine.Tests.Interface;

namespace Quarn.Engine.Tests.Text;

public sealed class LabelTests : CanvasFixture
{
    [Fact]
    public void SizesAreThoseOfThePresentText()
    {
        RectTransform node = Element("Counter", Root, new Rect(0, 0, 200, 50));
        var label = node.SceneObject.AddComponent<Label>();
        label.Text = "7";
        float one = label.PreferredWidth;
        label.Text = "7777";
        Assert.Equal(one * 4, label.PreferredWidth, 2);
        label.FontSize *= 2;
        Assert.Equal(one * 8, label.PreferredWidth, 2);

        // At the doubled size one group of four figures fits into the 200 units of the node but
        // two do not, so wrapping gives three lines. At 1000 units the three groups fit on one
        // line again.
        float line = label.PreferredHeight;
        label.Text = "7777 7777 7777";
        Assert.Equal(line, label.PreferredHeight, 2);
        label.Wraps = true;
        Assert.Equal(line * 3, label.PreferredHeight, 2);
        node.SetWidth(1000);
        Assert.Equal(line, label.PreferredHeight, 2);
    }

    /// <summary>
    /// The node is narrowed to half the width that the text wants at size 40. A smallest size of 0
    /// leaves the text at full size, 10 lets it shrink to about 20, a share of 0.5, and 30 stops it
    /// early at 30 / 40 = 0.75.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(10, 0.5f)]
    [InlineData(30, 0.75f)]
    public void TooLongATextShrinksAsFarAsItMay(float smallest, float share)
    {
        RectTransform node = Element("Counter", Root, new Rect(0, 0, 200, 60));
        var label = node.SceneObject.AddComponent<Label>();
        (label.Text, label.FontSize) = ("77777777", 40);
        float wanted = label.PreferredWidth;
        float drawn = label.BuiltQuads(node.Rect).Extent.Width;

        node.SetWidth(wanted / 2);
        label.SmallestFontSize = smallest;
        // The fitted text may come out up to three hundredths narrower than the exact share, but
        // hardly wider, since a wider one would leave the node.
        Assert.InRange(label.BuiltQuads(node.Rect).Extent.Width / drawn, share - 0.03f, share + 0.01f);
        // Shrinking must not feed back into the preferred width, or a layout that reads it would
        // follow the shrunken text.
        Assert.Equal(wanted, label.PreferredWidth);
    }

    [Fact]
    public void ALabelIsScaledWhereverItMoves()
    {
        RectTransform node = Element("Sign", Root, new Rect(0, 0, 200, 50));
        var label = node.SceneObject.AddComponent<Label>();
        label.Text = "Exit";
        float onCanvas = label.BuiltQuads(node.Rect).Extent.Width;

        // Outside a canvas the label draws through a QuadRenderer at a tenth of its canvas size;
        // back under the root it must return to full size.
        node.SetParent(null, keepWorld: false);
        Assert.Equal(onCanvas / 10, node.SceneObject.GetComponent<QuadRenderer>()!.Quads.Extent.Width, 3);
        node.SetParent(Root, keepWorld: false);
        Assert.Equal(onCanvas, label.BuiltQuads(node.Rect).Extent.Width, 3);
    }

    [Fact]
    public void ARowMovesOnWhenTheTextOfADisabledLabelGrows()
    {
        RectTransform row = Element("Price", Root, new Rect(0, 0, 500, 50));
        row.SceneObject.AddComponent<HorizontalLayout>();
        // The label is disabled before it gets its text, yet the row has to keep room for it. The
        // next node starts where the label ends, so twice the figures means twice the X.
        var price = Element("Old", row, default).SceneObject.AddComponent<Label>(label => (label.Enabled, label.Text) = (false, "7"));
        RectTransform next = Element("New", row, default);
        float one = next.AnchoredPosition.X;
        price.Text = "77";
        Assert.Equal(one * 2, next.AnchoredPosition.X, 2);
    }

    [Fact]
    public void TheShippedWeightsAreResources()
    {
        var label = Element("Heading", Root, default).SceneObject.AddComponent<Label>();
        label.Text = "Уровень 12";
        float medium = label.PreferredWidth;
        label.Font = Resources.Load<Font>("Fonts/Roboto-Black");
        Assert.True(label.PreferredWidth > medium);
        label.Font = Resources.Load<Font>("Fonts/Roboto-Medium");
        // Exact equality holds because a label without a font of its own measures just like one
        // set in Roboto-Medium.
        Assert.Equal(medium, label.PreferredWidth);
    }

    [Fact]
    public void ALanguageIsDrawnBeforeItIsShown()
    {
        _ = Font.Prepare(["Ўзбек", "Ў"]);
        // No label uses these texts, so the glyph's picture can only come from the preparation,
        // which gets two frames to finish.
        Host.Step(2);
        Assert.NotNull(FontFace.Medium.Find('Ў').Picture);
    }

    [Fact]
    public void ARowMovesOnWhenTheSpriteOfATextArrives()
    {
        RectTransform row = Element("Price", Root, new Rect(0, 0, 500, 50));
        row.SceneObject.AddComponent<HorizontalLayout>();
        Element("Icon", row, default).SceneObject.AddComponent<Label>(label => label.Text = "<sprite=\"icon7\" index=0>");
        RectTransform amount = Element("Amount", row, default);
        amount.SceneObject.AddComponent<Label>(label => label.Text = "12");
        // With the asset still missing, the icon label sets the starting position. After that no
        // frame is stepped, so adding and removing the asset must itself make the row's layout out
        // of date.
        Host.Step();
        float before = amount.Position.X;

        var picture = new Texture(10, 10);
        var asset = new SpriteAsset { Name = "icon7" };
        asset.Glyphs.Add(new SpriteGlyph(new Sprite(picture, new Rect(0, 0, 10, 10), default), 10, 10, 0, 8, 10, new Rect(0, 0, 10, 10), 1));
        SpriteAssets.Add(asset);
        Assert.True(amount.Position.X > before + 10);
        SpriteAssets.Remove(asset);
        Assert.Equal(before, amount.Position.X, 2);
    }
}
