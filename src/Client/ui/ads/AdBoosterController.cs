using System.Numerics;
using AdsContent;
using MoneySharedLogic;
using SpriteAtlasModule;

namespace AdsGameLogic;

/// <summary>Swings the pointer of an ad button's reward wheel, and shows the multiplied reward on the button's label.</summary>
public sealed class AdBoosterController : DisposableList
{
    private const float HalfTurn = 180;

    private readonly AdButtonBaseHierarchy hierarchy_;
    private readonly AdBoosterHierarchy wheel_;
    private readonly IconsSpriteManager iconsSpriteManager_;
    private readonly List<(int Multiplier, IntRange Degrees)> boostDegreeRanges_ = [];
    private Tween? pointerTween_;
    private int? currentPrice_;
    private int rewardBaseAmount_;
    private string moneyIcon_ = "";

    public AdBoosterController(AdButtonBaseHierarchy hierarchy, Context context)
    {
        hierarchy_ = hierarchy;
        wheel_ = hierarchy.AdBooster.OrNone() ?? throw new ArgumentException("The button has no wheel.", nameof(hierarchy));
        iconsSpriteManager_ = context.GetSharedObject<IconsSpriteManager>();
        wheel_.SetActive(false);
    }

    /// <summary>Lays the wheel out and starts its pointer. Without a row the wheel is hidden.</summary>
    /// <param name="moneyBatch">The reward; its last currency is the one that is multiplied.</param>
    public void Setup(AdBoostersEntry? entry, MoneyBatch moneyBatch)
    {
        Stop();
        boostDegreeRanges_.Clear();
        currentPrice_ = null;
        wheel_.SetActive(entry is not null);
        hierarchy_.Label.Text = Localisation.Get(LangMap.uiAddBoosterRewardGet);
        if (entry is null)
            return;

        var reward = moneyBatch.LastValue;
        rewardBaseAmount_ = reward.Value;
        moneyIcon_ = reward.Entry is { } money ? iconsSpriteManager_.GetIconSprite(money.Icon) : "";
        LayOutCells(entry);

        var pointer = wheel_.Pointer.Transform;
        pointer.LocalRotation = Quaternion.Identity;
        pointerTween_ = pointer.LocalRotateTo(new Vector3(0, 0, -HalfTurn), Turn.AsGiven, entry.PointerSpeed)
            .With(Ease.InOutQuad).Loops(-1, yoyo: true).Unscaled().OnUpdate(UpdatePrice);
    }

    /// <summary>Leaves the pointer where it is.</summary>
    public void Stop()
    {
        if (pointerTween_ is null)
            return;
        pointerTween_.Kill();
        pointerTween_ = null;
    }

    /// <summary>Returns the multiplier under the pointer, or 1 where there is no cell. A boundary belongs to the cell on its left.</summary>
    public int TryGetBoosterModifier()
    {
        var angle = (int)(360 - wheel_.Pointer.Transform.LocalEulerAngles.Z) % 360;
        foreach (var (multiplier, degrees) in boostDegreeRanges_)
            if (degrees.Contains(angle, inclusiveMax: true))
                return multiplier;
        return 1;
    }

    protected override void OnDispose() => Stop();

    private void LayOutCells(AdBoostersEntry entry)
    {
        float totalWeight = entry.Cells.Sum(cell => cell.Weight);
        var startPercent = 0f;
        for (var i = 0; i < wheel_.Cells.Length; i++)
        {
            var view = wheel_.Cells[i];
            var isUsed = i < entry.Cells.Count && totalWeight > 0;
            view.SetActive(isUsed);
            view.Label.SceneObject.SetActive(isUsed);
            if (!isUsed)
                continue;

            var cell = entry.Cells.Item(i);
            var endPercent = startPercent + cell.Weight / totalWeight * 100;
            var (from, to) = (startPercent / 100 * HalfTurn, endPercent / 100 * HalfTurn);
            boostDegreeRanges_.Add((cell.Multiplier, new IntRange((int)MathF.Round(from), (int)MathF.Round(to))));

            var (sin, cos) = MathF.SinCos(float.DegreesToRadians((from + to) / 2));
            ((RectTransform)view.Label.Transform).AnchoredPosition = new Vector2(-cos, sin) * wheel_.CircleRadius;
            view.Label.Text = $"x{cell.Multiplier}";

            // The sector reaches to the right end; the next cell covers what is not this one's.
            view.Filler.FillAmount = 1 - startPercent / 100;
            startPercent = endPercent;
        }
    }

    private void UpdatePrice()
    {
        var price = TryGetBoosterModifier() * rewardBaseAmount_;
        if (price == currentPrice_)
            return;
        currentPrice_ = price;
        hierarchy_.Label.Text = $"{price} {moneyIcon_}";
    }
}
