using Corvane.Gui.Spending;

namespace Corvane.Gui.Farm;

/// <summary>The layer of a shop card for an object that the player can place. Shows its name, its price, and how many the player has and may have.</summary>
public sealed class EntityPanel : BaseEntityPanel
{
    static readonly Lkey Place = "Place";

    readonly LText _title = NewTitle();
    readonly CostList _cost;

    /// <summary>The text on the button if there is nothing to pay.</summary>
    readonly LText _free = new(Lettering.Plain("", 32));

    readonly LText _counter = new(Lettering.Plain("", 24, Palette.Mocha));
    readonly Panel _counterContainer = new()
    {
        With = [new PlateShape(Palette.Butter, 20).Drawn(), new Row { Padding = new(14, 4), Align = new(.5f), FitsWidth = true, FitsHeight = true }]
    };

    public EntityPanel()
    {
        _counterContainer.Add(_counter);
        _cost = new(Button);
        Button.Put(_free);
        Children = [_title, Button, _counterContainer.In(Anchor.TopRight, 12)];
    }

    /// <summary>The button that buys the object, or takes it out of storage.</summary>
    public BlockButton Button { get; } = AtLowerEdge(new BlockButton(Tone.Leaf, radius: 22));

    public override void SetData(ShopEntityItemView card)
    {
        // Otherwise, another layer shows the name, and how the player can get the object.
        Object.Active = card.CanTake;
        if (!card.CanTake)
            return;
        _title.text = GetTitle(card);
        Button.Clicked = card.Take;
        if (card.FromInventory)
            ShowStored(card.PlayerData);
        else
            ShowOffer((IShopItem)card.ShopData, card.PlayerData);
    }

    void ShowStored(PlayerEntityData thing)
    {
        ShowCost([], Place);
        _counter.text = GlobalKeys.XValue[Inventory.InstanceReadonly.Count(thing.itemId)];
        _counterContainer.Object.Active = true;
    }

    void ShowOffer(IShopItem offer, PlayerEntityData thing)
    {
        ShowCost([.. offer.Cost ?? []], GlobalKeys.Free);
        _counter.text = GlobalKeys.Relative[offer.Current, offer.CurrentLimit];
        // For fields, the counter would tell the player little, because the limit rises at nearly every level.
        bool isField = thing.Equals(GlobalConfigs.Instance.entities.field);
        _counterContainer.Object.Active = offer.Limit != int.MaxValue && !isField;
    }

    void ShowCost(ItemStack[] cost, LString withoutCost)
    {
        // Also gives the button the colours that suit the cost.
        _cost.SetData(cost);
        _free.Object.Active = cost.Length == 0;
        _free.text = withoutCost;
        _free.label.On(Button.Tone);
    }
}
