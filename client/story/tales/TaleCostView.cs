namespace Corvane.Gui.Story;

/// <summary>Shows one cost of an action: an amount of items, or a building or district that the action requires first.</summary>
public sealed class TaleCostView : UIComponent, IDataView<ItemStack>, IDataView<Requirement>
{
    const float Height = 58;

    readonly ShapeImage _plate = new() { TakesPointers = false };
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(76) } };
    readonly Label _text = Lettering.Plain("", 30);
    readonly UIComponent _check = Badge.Check(15);

    public TaleCostView()
    {
        Rect.Size = new(0, Height);
        With = [_plate, new Row { Gap = 8, Align = new(.5f), Padding = new(14, 0, 20, 0), FitsWidth = true }];
        Children = [new Panel { Rect = { Size = new(65, 46) }, Children = [_icon] }, _text, _check];
    }

    /// <summary>Shows how many items the player has and needs. Called again and again to animate the number.</summary>
    public void ShowCount(int have, int need)
    {
        bool isEnough = have >= need;
        _check.Object.Active = isEnough;
        _plate.Shape = isEnough ? new PlateShape(Color.Hex(0xEAF3CF), Height / 2) : new PlateShape(Palette.White, Height / 2) { Line = (Tone.Berry.Face, 3) };
        _text.Color = isEnough ? Tone.Leaf.Ink : Palette.Cocoa;
        _text.Localized((LString)(isEnough ? $"{have}/{need}" : $"<color=#{Tone.Berry.Lip.ToHex()}>{have}</color>/{need}"));
    }

    public void SetData(ItemStack data)
    {
        _icon.Show(data.GetIconSprite());
        // A requirement without an icon may have hidden it.
        _icon.Object.Parent!.Active = true;
        ShowCount(Inventory.InstanceReadonly.Count(data), data.amount);
    }

    public void SetData(Requirement data)
    {
        _icon.Show(data.type.GetIconSprite());
        _icon.Object.Parent!.Active = _icon.Sprite != null;
        _check.Object.Active = false;
        _plate.Shape = new PlateShape(Palette.Butter, Height / 2);
        _text.Color = Palette.Cocoa;
        _text.Localized(data.ToLString());
    }
}
