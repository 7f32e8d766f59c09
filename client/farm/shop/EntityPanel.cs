using Corvane.Gui.Spending;

namespace Corvane.Gui.Farm;

/// <summary>The layer of a shop card for an object that the player can place. Shows its name, its price, and how many the player has and may have.</summary>
public sealed class EntityPanel : BaseEntityPanel
{
    static readonly Lkey Place = "Place";

    readonly LText _title = NewTitle(), _counter = new(Lettering.Plain("", 24, Palette.Mocha)), _free = new(Lettering.Plain("", 32));
    readonly CostList _cost;
    readonly Panel _counterContainer = new()
    {
        With =
        [
            new ShapeImage { Shape = new PlateShape(Palette.Butter, 20), TakesPointers = false },
            new Row { Padding = new(14, 4), Align = new(.5f), FitsWidth = true, FitsHeight = true }
        ]
    };

    public EntityPanel()
    {
        _counterContainer.Object.AddChild(_counter);
        _cost = new(Button);
        Button.Put(_free);
        Children = [_title, Button, _counterContainer.In(Anchor.TopRight, 12)];
    }

    /// <summary>The button that buys the object, or takes it out of storage.</summary>
    public BlockButton Button { get; } = AtLowerEdge(new BlockButton(Tone.Leaf, radius: 22));

    public override void SetData(ShopEntityItemView card)
    {
        var offer = (IShopItem)card.ShopData;
        ItemStack[] cost = card.FromInventory ? [] : [.. offer.Cost ?? []];
        bool hasCustomPanel = card.ShopData.UseCustomEntityPanel && !card.FromInventory, isShown = card.CanTake && !hasCustomPanel;
        _title.text = GetTitle(card);
        // If the player can't take the object, the requirement panel shows the name. Custom panels don't.
        _title.Object.Active = card.CanTake || hasCustomPanel;
        Button.Object.Active = isShown;
        Button.Clicked = card.Take;
        _free.Object.Active = cost.Length == 0;
        _free.text = card.FromInventory ? Place : GlobalKeys.Free;
        // For fields, the counter would tell the player little, because the limit rises at nearly every level.
        bool hasLimit = offer.Limit != int.MaxValue && !card.PlayerData.Equals(GlobalConfigs.Instance.entities.field);
        _counterContainer.Object.Active = isShown && (card.FromInventory || hasLimit);
        _counter.text = card.FromInventory
            ? GlobalKeys.XValue[Inventory.InstanceReadonly.Count(card.PlayerData.itemId)]
            : GlobalKeys.Relative[offer.Current, offer.CurrentLimit];
        _cost.SetData(cost);
        _free.label.On(Button.Tone);
    }
}
