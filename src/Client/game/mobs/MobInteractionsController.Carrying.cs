using System.Diagnostics.CodeAnalysis;
using AudioModule;

namespace ObjectsInteractionsModule;

// The stack of items that the mob carries, each on the anchor of the one below.
public sealed partial class MobInteractionsController
{
    private const int maxItemsCount_ = 3;

    private readonly List<ProductionItemController> items_ = [];

    public int ItemsAmount => items_.Count;

    public bool IsEmpty => items_.Count == 0;

    public bool IsFull => items_.Count >= maxItemsCount_;

    /// <summary>Returns whether the item can be added: a mob carries at most one item of each type.</summary>
    public bool CanAddItem(ProductionItemsEnum itemType) => itemType == ProductionItemsEnum.None || !items_.Exists(item => item.Type == itemType);

    public void AddItem(ProductionItemController item)
    {
        if (IsEmpty)
            mobInteractionViewController_?.SwitchItems();
        items_.Add(item);
        TryPlayInteractItemSound();
    }

    public bool TryGetOnTopItem([NotNullWhen(true)] out ProductionItemController? item) => TryTake(items_.Count - 1, out item);

    public bool TryGetItem(int typeId, [NotNullWhen(true)] out ProductionItemController? item) =>
        TryTake(items_.FindIndex(carried => (int)carried.Type == typeId), out item);

    /// <summary>Gets the anchor for the next item on the stack. Returns false if the stack is empty.</summary>
    public bool TryGetItemAnchor(out Transform? anchor)
    {
        anchor = IsEmpty ? null : items_[^1].NextItemAnchor;
        return !IsEmpty;
    }

    public bool TryGetMoneyAnchor(out Transform? anchor) => TryGetItemAnchor(out anchor);

    /// <summary>Closes the gaps in the stack.</summary>
    public void ReadjustItems()
    {
        var anchor = mobModel_.DefaultItemAnchor;
        foreach (var item in items_)
        {
            if (item.CurrentAnchor != anchor)
                item.TrySetAcnhor(new ItemAnchorSettings { Anchor = anchor });
            anchor = item.NextItemAnchor;
        }
    }

    private bool TryTake(int index, [NotNullWhen(true)] out ProductionItemController? item)
    {
        item = index < 0 ? null : items_[index];
        if (item is null)
            return false;
        items_.RemoveAt(index);
        TryPlayInteractItemSound();
        ReadjustItems();
        if (IsEmpty)
            mobInteractionViewController_?.SwitchItems();
        return true;
    }

    private void TryPlayInteractItemSound()
    {
        if (mobModel_.IsPlayer && mobModel_.Context.content!.GetSettings<OrvaneAudioSettingsEntry>(out var sounds))
            mobModel_.Context.GetSharedObject<AudioManager>().PlaySound(new SoundArgs(sounds.ObjectsInteraction.Id));
    }
}
