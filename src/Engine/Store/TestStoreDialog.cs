namespace Quarn.Engine;

/// <summary>Asks whether a purchase in the test store is paid. The game supplies the look, as the template <see cref="TemplateName"/>.</summary>
public sealed class TestStoreDialog : Component
{
    public const string TemplateName = "TestStoreDialog";

    [Stored] public Label Title = null!;
    [Stored] public Label Price = null!;
    [Stored] public Button Pay = null!;
    [Stored] public Button Cancel = null!;
    [Stored] public Button Fail = null!;

    private readonly TaskCompletionSource<TestStoreAnswer> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>The player's choice. A dialog that is destroyed counts as cancelled.</summary>
    internal Task<TestStoreAnswer> Answer => answer.Task;

    internal static TestStoreDialog Open(ProductMetadata product)
    {
        var dialog = Instantiate(Resources.Load<TestStoreDialog>(TemplateName)
            ?? throw new InvalidOperationException($"The resources hold no template \"{TemplateName}\"."));
        dialog.SceneObject.Name = TemplateName;
        Scenes.Keep(dialog.SceneObject);
        (dialog.Title.Text, dialog.Price.Text) = (product.Title, product.PriceText);
        dialog.Pay.Clicked += () => dialog.End(TestStoreAnswer.Pay);
        dialog.Cancel.Clicked += () => dialog.End(TestStoreAnswer.Cancel);
        dialog.Fail.Clicked += () => dialog.End(TestStoreAnswer.Fail);
        return dialog;
    }

    protected internal override void OnDestroy() => answer.TrySetResult(TestStoreAnswer.Cancel);

    private void End(TestStoreAnswer given)
    {
        answer.TrySetResult(given);
        Destroy(SceneObject);
    }
}
