using Corvane.Games;
using Corvane.Gui.Farm;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>The recipe of a workshop on an expedition: the product, the needed resources and the duration.</summary>
public sealed class CraftRecipeView : UIComponent, IProductionItemView
{
    public const float Width = 428, Height = 318;

    static readonly Color Enough = Color.Hex(0xEAF3CF);

    readonly Label _name = Lettering.Plain("", 34);
    readonly TimeLabel _time = new("", Palette.Cocoa, 30);
    readonly ItemTile _tile;
    readonly Panel _resources = new() { With = [new Column { Gap = 14 }] };

    public CraftRecipeView()
    {
        Rect.Size = new(Width, Height);
        (_name.MinFontSize, _name.Align, _tile) =
            (24, new(0, .5f), new("lock", 168, 168) { Clicked = () => Clicked?.Invoke(), Pointed = isOver => Pointed?.Invoke(isOver) });
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7) }];
        this.Add(_name.At(24, 18, 270, 42), _time.At(306, 22), _tile.At(26, 92), _resources.At(216, 92, 190, 190));
    }

    public Action? Clicked { get; set; }

    /// <inheritdoc cref="ItemTile.Pointed"/>
    public Action<bool>? Pointed { get; set; }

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
        _tile.Count = tool.Count is { } count ? $"{count}" : "";
        _resources.Object.DestroyChildren();
        foreach (var need in node.CurrentStep.resources)
            _resources.Add(CreateNeed(need));
    }

    static Panel CreateNeed(ItemStack need)
    {
        int owned = Inventory.InstanceReadonly.Count(need);
        bool isEnough = owned >= need.amount;
        var line = new Panel
        {
            With =
            [
                new ShapeImage
                {
                    Shape = new PlateShape(isEnough ? Enough : Palette.Butter, 22) { Line = (isEnough ? Color.Clear : Tone.Berry.Face, isEnough ? 0 : 3) },
                    TakesPointers = false
                }
            ],
            Rect = { Size = new(190, 54) }
        };
        line.Add(
            Icons.Image(need.GetIcon(), 66).Around(34, 27),
            Lettering.Plain($"{owned}/{need.amount}", 28, isEnough ? Tone.Leaf.Ink : Tone.Berry.Lip).Around(118, 27));
        return line;
    }
}
