namespace Corvane.Gui.Trade;

/// <summary>An item in the chest of a plane. Its picture is behind the front of the chest, its amount and its experience points are in front of it.</summary>
public sealed class HydroAwardStackView : UIComponent, IDataView<Hydroplanes.AwardStack>
{
    readonly Image _good = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(300) } };
    readonly Label _amount = Lettering.Plain("", 50);
    readonly Amount _experience = new("exp", "", 32, Palette.Mocha);
    readonly Panel _label = new() { With = [new BlockShape(Palette.Card, 34, 7).Drawn(), new Row { Gap = 22, Align = new(.5f), Padding = new(0, 0, 0, 7) }] };

    /// <param name="goods">The parent of the picture, which is behind the front of the chest.</param>
    public HydroAwardStackView(UIComponent goods)
    {
        goods.Add(_good);
        _label.Add(_amount, _experience);
        With = [new TouchArea()];
        Children = [_label.Sized(256, 100).In(Anchor.Bottom, new(0, 0, 0, 74))];
    }

    /// <summary>The index of the item in the plane's cargo. The chest has one view for each item, in the same order.</summary>
    public int Index => Object.SiblingIndex;

    /// <summary>The centre of the picture, in screen pixels.</summary>
    public Vector2 GoodPosition => _good.Rect.ScreenAt(.5f, .5f);

    /// <summary>Positions this view, and the picture in the upper part of the chest.</summary>
    /// <param name="middle">The horizontal centre, in UI units from the left edge of the chest.</param>
    public void Arrange(float middle, float width)
    {
        this.At(middle - width / 2, 0, width, 500);
        _good.Around(middle, 152);
    }

    public void SetData(Hydroplanes.AwardStack slot)
    {
        _good.Sprite = slot.award.GetIconSprite();
        _good.Object.Active = _label.Object.Active = !slot.done;
        _amount.Text = $"{slot.award.amount}";
        _experience.Text = $"+{slot.Experience}";
        _experience.Object.Active = !Inventory.InstanceReadonly.MaxLevelReached;
    }

    /// <summary>Hides the picture. It doesn't disappear together with this view, because it has another parent.</summary>
    public void HideGood() => _good.Object.Active = false;

    /// <summary>Shows the picture with a short animation, after the chest was opened. The items appear one after another.</summary>
    public void ShowUp() => _good.Pop().After(Index * .08f);
}
