namespace Corvane.Gui.Trade;

/// <summary>An item in the chest of a plane: a picture that is partly behind the front of the chest, and a card on the front.</summary>
public sealed class HydroAwardStackView : UIComponent, IDataView<Hydroplanes.AwardStack>
{
    readonly Image _picture = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(300) } };
    readonly Label _amount = Lettering.Plain("", 50);
    readonly Amount _experience = new("exp", "", 32, Palette.Mocha);
    readonly Panel _card = new() { With = [new BlockShape(Palette.Card, 34, 7).Drawn(), new Row { Gap = 22, Align = new(.5f), Padding = new(0, 0, 0, 7) }] };

    /// <param name="goods">The parent of the picture. This view can't be its parent, because the front of the chest is drawn between the two.</param>
    public HydroAwardStackView(UIComponent goods)
    {
        goods.Add(_picture);
        _card.Add(_amount, _experience);
        With = [new TouchArea()];
        Children = [_card.Sized(256, 100).In(Anchor.Bottom, new(0, 0, 0, 74))]; // In the middle of the chest's front.
    }

    /// <summary>The index of the item in the plane's cargo. The chest has one view for each item, in the same order.</summary>
    public int Index => Object.SiblingIndex;

    /// <summary>The centre of the picture, in screen pixels.</summary>
    public Vector2 GoodPosition => _picture.Rect.ScreenAt(.5f, .5f);

    /// <summary>Positions this view and the picture. The chest's front is behind the lower half of the view, and hides the lower end of the picture.</summary>
    /// <param name="middle">The horizontal centre of both, in UI units from the left edge of the chest.</param>
    public void Arrange(float middle, float width)
    {
        const float frontTop = 250, hidden = 52; // The upper edge of the chest's front, and the height of the part of the picture behind it.
        this.At(middle - width / 2, 0, width, height: 2 * frontTop);
        _picture.Around(middle, frontTop + hidden - _picture.Rect.Size.Y / 2);
    }

    /// <summary>Shows an item, or an empty place if the player has already collected it.</summary>
    public void SetData(Hydroplanes.AwardStack slot)
    {
        _picture.Sprite = slot.award.GetIconSprite();
        _picture.Object.Active = _card.Object.Active = !slot.done;
        _amount.Text = $"{slot.award.amount}";
        _experience.Text = $"+{slot.Experience}";
        _experience.Object.Active = !Inventory.InstanceReadonly.MaxLevelReached;
    }

    /// <summary>Hides the picture. Call this when the list hides this view, because the picture has another parent and would stay visible.</summary>
    public void HideGood() => _picture.Object.Active = false;

    /// <summary>Shows the picture with a short animation, after the chest was opened. The items appear one after another.</summary>
    public void ShowUp() => _picture.Pop().After(Index * .08f);
}
