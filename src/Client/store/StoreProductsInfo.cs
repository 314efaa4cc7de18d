using ObrelEngine;

namespace Purchasing;

/// <summary>Knows which products the game asks for, and which of them the store has loaded.</summary>
public sealed class StoreProductsInfo : SharedObjectWithDisposeFlagCheck
{
    /// <summary>The configured products. The mediator empties this same list while it loads; it is read again when next requested.</summary>
    internal List<InappData> productsFromConfig = [];

    private IStoreMediator storeMediator_ = null!;
    private bool validated_;

    public event Action? Updated;

    /// <summary>The store's available products at the last update, by product id.</summary>
    public Dictionary<string, IProductHolder> ProductsDic { get; private set; } = [];

    public bool ValidationRequired => !validated_;

    public List<InappData> GetConfigProducts()
    {
        if (productsFromConfig.Count > 0)
            return productsFromConfig;

        Log.Purchases("Getting config products");
        var list = InappsListLoader.GetInapps();
        var market = MarketPlatform.GetCurrent();
        productsFromConfig = list?.Inapps ?? [];
        if (productsFromConfig.Count == 0)
            Report(ExcMap.STORE_INAPPS_NOT_LOADED, "Failed to load inapps from InappsList, generate and download streaming assets");
        else if (list!.PlatformId == (int)market)
            Log.Purchases("Getting config products Completed {0}", productsFromConfig.Count);
        else
            Report(
                ExcMap.STORE_INAPPS_PF_MISMATCH,
                $"inapps platforms in {InappsListLoader.INAPPS_LIST_FILENAME} does not containt needed {market}, generate and download streaming assets");
        return productsFromConfig;
    }

    public void UpdateProductsInfo()
    {
        ProductsDic = storeMediator_.GetAvailableProducts();
        Log.Purchases("StoreProductsInfo UpdateProductsInfo productsCount:{0}", ProductsDic.Count);
        Updated.SafeInvoke();
    }

    /// <summary>Logs how the store's products differ from the configured ones. Only the first call does anything.</summary>
    public void TryValidateInappsConfig()
    {
        if (validated_)
            return;
        validated_ = true;
        StoreInappsValidateUtils.CompareInapps(ProductsDic.Keys, GetConfigProducts().ConvertAll(product => product.id), "compare plugin with config");
    }

    public bool RealStoreLotExists(IProductHolder product) => ProductsDic.ContainsKey(product.storeSpecificId);

    protected override void Initialize()
    {
        storeMediator_ = GetSharedObject<IStoreMediator>();
        Subscribe(() => storeMediator_.StoreLoaded += UpdateProductsInfo, () => storeMediator_.StoreLoaded -= UpdateProductsInfo);
        Subscribe(() => storeMediator_.ProductsBatchLoaded += UpdateProductsInfo, () => storeMediator_.ProductsBatchLoaded -= UpdateProductsInfo);
    }

    private static void Report(string developerKey, string title) =>
        StoreReports.Report(CompileConstants.RETAIL ? ExcMap.RUNTIME_ERROR : developerKey, title);
}
