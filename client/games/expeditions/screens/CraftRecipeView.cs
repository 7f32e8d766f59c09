/*
 * Shows the current step of one workshop node as a card. Show wraps the node in a production tool,
 * fills the name, duration and tile from it, and builds a plate for each needed resource. Other
 * code reaches the tool, the tile and its picture through IProductionItemView. Nothing here
 * follows the inventory, so the amounts stay as they were until Show runs again.
 */
using Corvane.Games;
using Corvane.Gui.Farm;

namespace Corvane.Gui.Games;

/// <summary>The recipe of a workshop on an expedition: the product, the needed resources and the duration.</summary>
public sealed class CraftRecipeView : UIComponent, IProductionItemView
{
    public const float Width = 428, Height = 318;

    static readonly Color Enough = Color.Hex(0xEAF3CF);

    readonly Label _name = Lettering.Plain("", 34).Aligned(0).Shrinking(24);
    readonly TimeLabel _time = new("", Palette.Cocoa, 30);
    readonly ItemTile _tile;
    readonly Column _resources = new() { Gap = 14 };

    public CraftRecipeView()
    {
        Rect.Size = new(Width, Height);
        // The lambdas read Clicked and Pointed only when the event occurs, so both may be set or
        // replaced after construction.
        _tile = new("lock", 168, 168) { Clicked = () => Clicked?.Invoke(), Pointed = isOver => Pointed?.Invoke(isOver) };
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7) }];
        Children =
        [
            _name.Sized(270, 42).In(Anchor.TopLeft, new(24, 18, 0, 0)),
            _time.In(Anchor.TopLeft, new(306, 22, 0, 0)),
            new Row { Gap = 22, Children = [_tile, _resources] }.In(Anchor.TopLeft, new(26, 92, 0, 0))
        ];
    }

    public Action? Clicked { get; set; }

    /// <inheritdoc cref="ItemTile.Pointed"/>
    public Action<bool>? Pointed { get; set; }

    /// <summary>
    /// Null until the first Show, and replaced by a new tool at each call.
    /// </summary>
    public IProductionTool? Tool { get; private set; }

    UIComponent IProductionItemView.ViewTransform => _tile;
    Image IProductionItemView.ItemImage => _tile.Picture;

    public void Show(ENodeNeedResourcesBehaviour node)
    {
        var tool = new ExpeditionCraftProductionTool(node);
        Tool = tool;
        _name.Localized(tool.Name);
        _time.Localized(new LDuration(node.CurrentStep.duration));
        _tile.Icon = tool.Icon;
        // Without a count, the text is cleared, so that none remains from the node shown before.
        _tile.Count = tool.Count is { } count ? $"{count}" : "";
        _resources.Refill(node.CurrentStep.resources.Select(CreateNeed));
    }

    /// <summary>Creates a plate with the amounts of a resource that the player has and needs. Missing resources are outlined in red.</summary>
    static Panel CreateNeed(ItemStack need)
    {
        int owned = Inventory.InstanceReadonly.Count(need);
        // Owning exactly the needed amount is enough: 5/5 gets the green plate, 4/5 the outlined
        // one.
        bool isEnough = owned >= need.amount;
        var plate = isEnough ? new PlateShape(Enough, 22) : new PlateShape(Palette.Butter, 22) { Line = (Tone.Berry.Face, 3) };
        var amounts = Lettering.Plain($"{owned}/{need.amount}", 28, isEnough ? Tone.Leaf.Ink : Tone.Berry.Lip);
        return new Panel
        {
            With = [plate.Drawn()],
            Children = [Icons.Image(need.GetIcon(), 66).On(Anchor.Left, 34), amounts.On(Anchor.Center, 23)]
        }.Sized(190, 54);
    }
}
