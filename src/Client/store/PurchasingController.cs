namespace Purchasing;

[Placeholder("purchases")]
public sealed class PurchasingController : ContextInstance;
