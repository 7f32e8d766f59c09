namespace Corvane.Gui.Trade;

/// <summary>An item in the chest of a plane, with its amount and experience points.</summary>
public sealed class HydroAwardStackView : UIComponent, IDataView<Hydroplanes.AwardStack>
{
    public const float GoodSize = 300;

    readonly Image _good = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(GoodSize) } };
    readonly Label _amount = Lettering.Plain("", 50);
    readonly Amount _experience = new("exp", "", 32, Palette.Mocha);
    readonly Panel _label = new() { With = [new BlockShape(Palette.Card, 34, 7).Drawn(), new Row { Gap = 22, Align = new(.5f), Padding = new(0, 0, 0, 7) }] };

    /// <param name="goods">The container for the item's picture, between the back and the front of the chest.</param>
    public HydroAwardStackView(UIComponent goods)
    {
        goods.Add(_good);
        _label.Add(_amount, _experience);
        With = [new TouchArea()];
        Children = [_label.Sized(256, 100).In(Anchor.Bottom, new(0, 0, 0, 74))];
    }

    /// <summary>The index of the item in the plane's cargo. The chest has one view for each item, in the same order.</summary>
    public int Index => Object.SiblingIndex;

    /// <summary>The centre of the item's picture, in screen pixels.</summary>
    public Vector2 GoodPosition => _good.Rect.ScreenAt(.5f, .5f);

    /// <summary>Positions the item and its label.</summary>
    /// <param name="middle">The horizontal centre, in UI units from the left edge of the chest.</param>
    public void Arrange(float middle, float width)
    {
        this.Around(middle, 250, width, 500);
        _good.Around(middle, 152);
    }

    public void SetData(Hydroplanes.AwardStack slot)
    {
        _good.Sprite = slot.award.GetIconSprite();
        _good.Object.Active = _label.Object.Active = !slot.done;
        _amount.Text = $"{slot.award.amount}";
        _experience.Text = $"+{slot.FullAward[1].amount}";
        _experience.Object.Active = !Inventory.InstanceReadonly.MaxLevelReached;
    }

    public void HideGood() => _good.Object.Active = false;

    /// <summary>Shows the item with a short animation, after the chest was opened.</summary>
    public void ShowUp() => _good.Pop().After(Index * .08f);
}
