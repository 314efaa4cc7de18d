/*
 * Hands JSON presets to a DynamicTweenConstructor and checks the scene after a known number of
 * frames. Parse builds a sequence for the objects below root, Play starts it, and game.Host.Step
 * moves it on, 60 frames making one second. The helper Play does these three in a row, while the
 * sequence test takes them apart to show what happens between them. Mistakes in a preset do not
 * throw here but turn up in game.reports, so the tests read the reports as well as the values.
 */
using System.Numerics;
using DynamicTweenAnimations;

namespace Quarn.Client.Tests.Ui;

public sealed class TweenPresetTests : IDisposable
{
    private readonly InterfaceGame game = new();
    private readonly DynamicTweenConstructor constructor = new();
    private readonly Transform root = new SceneObject("Root").Transform;

    public void Dispose() => game.Dispose();

    /// <summary>The target stands at (1, 1, 1) below a parent that stands at (10, 0, 0) and is turned by 30° about Y where angles are read.</summary>
    [Theory]
    [InlineData("'valueName': 'position', 'x': 1, 'y': 2, 'z': 3", "place", -9, 2, 3)]
    [InlineData("'valueName': 'LocalPosition', 'x': 1, 'y': 2, 'z': 3", "place", 1, 2, 3)]
    [InlineData("'valueName': 'position', 'x': 4", "place", -6, 1, 1)]
    [InlineData("'valueName': 'localPosition', 'x': 4, 'z': 5", "place", 4, 1, 5)]
    [InlineData("'valueName': 'localPosition', 'y': 4, 'relative': true", "place", 1, 5, 1)]
    [InlineData("'valueName': 'localPosition', 'y': 5, 'duration': 4", "place", 1, 2, 1)]
    [InlineData("'valueName': 'localPosition', 'y': 5, 'duration': 4, 'from': true", "place", 1, 4, 1)]
    [InlineData("'valueName': 'localPosition', 'y': 4, 'duration': 4, 'from': true, 'relative': true", "place", 1, 4, 1)]
    [InlineData("'valueName': 'localPosition', 'y': 5, 'durationKey': 'late', 'ease': 'InQuad'", "place", 1, 2, 1)]
    [InlineData("'valueName': 'localPosition', 'y': 5, 'durationKey': 'late', 'ease': 6", "place", 1, 4, 1)]
    [InlineData("'valueName': 'localPosition', 'y': 5, 'startKey': 'late'", "place", 1, 1, 1)]
    [InlineData("'valueName': 'localPosition', 'y': 5, 'startKey': 'unknown', 'start': 0.5, 'duration': 1", "place", 1, 3, 1)]
    [InlineData("'valueName': 'color', 'x': 1, 'y': 2, 'z': 3, 'fov': 20", "place", 1, 1, 1)]
    [InlineData("'valueName': 'scale', 'x': 2, 'y': 3, 'z': 4", "scale", 2, 3, 4)]
    [InlineData("'valueName': 'localScale', 'y': 3", "scale", 1, 3, 1)]
    [InlineData("'valueName': 'rotation', 'x': 0, 'y': 50, 'z': 0", "angles", 0, 50, 0)]
    [InlineData("'valueName': 'eulerAngles', 'y': 50", "angles", 0, 20, 0)]
    [InlineData("'valueName': 'localRotation', 'x': 0, 'y': 50, 'z': 0", "angles", 0, 20, 0)]
    [InlineData("'valueName': 'localAngles', 'y': 50", "angles", 0, 50, 0)]
    public void AfterOneSecondATweenHasChangedItsValue(string keys, string read, float x, float y, float z)
    {
        var parent = new SceneObject("Parent", root).Transform;
        // The shifted and turned parent tells world values from local ones: world x 1 is local -9,
        // and world angle 50 is local 20. An axis that the preset leaves out keeps its value, so x
        // 4 alone gives (-6, 1, 1).
        var target = new SceneObject("Target", parent).Transform;
        (parent.LocalPosition, parent.LocalEulerAngles, target.LocalPosition) = (new(10, 0, 0), new(0, read == "angles" ? 30 : 0, 0), Vector3.One);

        // Of two key frames with the same name the last one counts, so 'late' means 2 seconds. One
        // second is then half way: InQuad gives 0.25 of the way from 1 to 5, which is 2, and ease
        // 6 gives 0.75, which is 4. As a start, 'late' leaves the value untouched. An unknown key
        // falls back to the plain 'start'. With 'from' the tween runs backwards, from 5 towards 1,
        // and stands at 4 after one of four seconds.
        Play($"{{ 'keyframes': [{{ 'name': 'late', 'moment': 9 }}, {{ 'name': 'late', 'moment': 2 }}], 'tweens': [{{ 'hierarchy': 'Parent.Target', {keys} }}] }}");
        var value = read switch { "place" => target.LocalPosition, "scale" => target.LocalScale, _ => target.LocalEulerAngles };
        // The tolerance takes up rounding from the summed frame times and from turning rotations
        // into angles.
        Assert.True(Vector3.Distance(new(x, y, z), value) < 0.02f, value.ToString());
        // Holds for the unknown startKey and for the valueName 'color' too: they are passed over
        // without a report.
        Assert.Empty(game.reports.All);
    }

    [Fact]
    public void AlphaGradientAndFieldOfViewFindTheirComponentsAndAWrongPathOrEaseCostsOnlyItsOwnTween()
    {
        var group = new SceneObject("Group", root).AddComponent<CanvasGroup>();
        var label = new SceneObject("Text", root).AddComponent<Label>();
        var camera = root.SceneObject.AddComponent<Camera>();
        // A tween without 'hierarchy' acts on root itself, where the camera sits. The path to
        // Nobody and the ease 99 are the two mistakes. Each drops its own tween, so the field of
        // view stays at 20 instead of moving to 70.
        Play("""
            { 'tweens': [
              { 'hierarchy': 'Group.Nobody', 'alpha': 0 },
              { 'hierarchy': 'Group', 'alpha': 0.25 },
              { 'hierarchy': 'Text', 'alpha': 0.5, 'colorGradient': { 'topRight': '00FF00' } },
              { 'hierarchy': 'Text', 'colorGradient': { 'bottomLeft': '#FF000000' } },
              { 'fov': 20 },
              { 'fov': 70, 'ease': 99, 'duration': 0.5 }
            ] }
            """);
        Assert.Equal((0.25f, 0.5f, 20f), (group.Alpha, label.Color.A, camera.FieldOfView));
        // The top right corner stays white because a tween that has both 'alpha' and
        // 'colorGradient' applies the alpha alone. The eight digits of the other gradient are read
        // as red, green, blue and alpha, which gives a red that cannot be seen.
        Assert.Equal(new CornerColors(Color.White, Color.White, new Color(1, 0, 0, 0), Color.White), label.Gradient);
        Assert.Equal(["CONTENT_MISSING_DATA", "CONTENT_MISSING_DATA"], game.reports.Keys);
    }

    [Fact]
    public void AGradientIsLinearWithoutAnEaseAndOneWithAnInvalidColourChangesNoCorner()
    {
        var label = root.SceneObject.AddComponent<Label>();
        Play("""
            { 'tweens': [
              { 'colorGradient': { 'topLeft': '000000' }, 'duration': 2 },
              { 'colorGradient': { 'topRight': '000000', 'bottomLeft': 'orange' } }
            ] }
            """);
        // One of two seconds has passed, so the corner is half way from white to black.
        Assert.Equal(0.5f, label.Gradient.UpperLeft.R, 0.02f);
        // The top right colour is valid, but 'orange' beside it is not, and the gradient is then
        // refused as a whole.
        Assert.Equal(Color.White, label.Gradient.UpperRight);
        Assert.Equal(["CONTENT_MISSING_DATA"], game.reports.Keys);
    }

    [Fact]
    public void ASequenceWaitsToBePlayedRunsCallbacksAtTheirKeyFramesAndDrawsForEachComponent()
    {
        var called = new List<string>();
        // The callbacks are registered by key before Parse. No key frame is called 'unknown', so
        // that one must never run.
        foreach (var key in (string[])["soon", "late", "unknown"])
            constructor.AddCallback(key, () => called.Add(key));
        // The filter sees the parsed tweens and gives them a random share, so that each axis ends
        // at a value of its own between 1 and 1.5.
        constructor.customFilter = tween => tween.random = 0.5f;
        var sequence = constructor.Parse(root, """
            { 'keyframes': [{ 'name': 'soon', 'moment': 0.3 }, { 'name': 'late', 'moment': 2 }], 'tweens': [{ 'valueName': 'position', 'x': 1, 'y': 1, 'z': 1 }] }
            """);
        // A second passes without Play: neither the value nor a callback may move yet.
        game.Host.Step(60);
        Assert.Equal((Vector3.Zero, 0), (root.Position, called.Count));

        sequence.Play();
        // One second reaches 'soon' at 0.3 but not 'late' at 2.
        game.Host.Step(60);
        Assert.Equal(["soon"], called);
        float[] drawn = [root.Position.X, root.Position.Y, root.Position.Z];
        Assert.Distinct(drawn);
        Assert.All(drawn, value => Assert.InRange(value, 1, 1.5f));

        game.Host.Step(60);
        // Parsed but not played, so x must keep its drawn value and not go to 9.
        constructor.Parse(root, "{ 'tweens': [{ 'valueName': 'position', 'x': 9 }] }");
        game.Host.Step(60);
        Assert.Equal(drawn[0], root.Position.X);
    }

    /// <summary>
    /// Takes the preset through exactly one second, the moment at which the callers state their
    /// expected values.
    /// </summary>
    private void Play(string preset)
    {
        constructor.Parse(root, preset).Play();
        game.Host.Step(60);
    }
}
