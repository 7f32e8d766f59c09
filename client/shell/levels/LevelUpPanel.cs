namespace Corvane.Gui.Shell;

/// <summary>The panel of the <see cref="LevelUpScreen"/>. It contains a card for everything that the new level unlocks, and the gift on their right.</summary>
sealed class LevelUpPanel : WoodPanel
{
    /// <summary>The size in UI units. Even at the maximum width, the panel fits into the narrowest window.</summary>
    const float LeastWidth = 1110, MostWidth = 1300, Height = 430;

    /// <summary>The space between the cards and the gift, and between them and the frame, in UI units.</summary>
    const float Gap = 18;

    /// <summary>How far the badge of a card sticks out on the right, in UI units.</summary>
    const float Overhang = 12;

    readonly Label _description = Lettering.Plain("", 30, Palette.Mocha);
    readonly SimpleList _cards = new() { With = [new Row { Gap = Gap, Padding = new(0, 0, Overhang, 0), FitsWidth = true, Align = new(0, .5f) }] };
    readonly ScrollView _scroll = new() { Horizontal = true, With = [new TouchArea()] };

    /// <summary>The space for the cards. If the panel can't be wide enough for all of them, this space shrinks, and the player can scroll the cards.</summary>
    readonly Panel _cardSpace = new() { Rect = { MinWidth = 0, Stretches = true } };

    readonly LevelUpGift _gift;

    /// <param name="tooltip">Describes the card that the player presses.</param>
    public LevelUpPanel(LevelUpGift gift, UnlockedTooltip tooltip)
    {
        _gift = gift;
        _cards.prefab = () => new UnlockedView(tooltip);
        _scroll.Content = _cards.Rect;
        // The scroll view is larger than the space for the cards, so that it doesn't cut off their badges.
        _cardSpace.Add(_scroll.In(Anchor.Fill, new(0, -34, -Overhang, 0)));
        Content.Add(
            new Row { Gap = Gap, Align = new(.5f, 1), Children = [_cardSpace, gift] }.In(Anchor.Fill, new(Gap, 130, Gap, 14)),
            _description.In(Anchor.Top, new(0, 76, 0, 0)));
        this.Sized(LeastWidth, Height);
    }

    public IEnumerable<UnlockedView> Cards => _cards.Elements<UnlockedView>();

    /// <summary>Replaces the contents, and makes the panel wide enough for them if possible.</summary>
    /// <param name="description">The sentence above the cards and the gift.</param>
    public void Show(LString description, UnlockedView.Data[] news, ItemStack[] gift)
    {
        _description.Localized(description);
        _cards.SetData(news);
        _scroll.Value = default;
        _gift.SetData(gift, isNarrow: news.Length > 3);

        // Both widths include the gap on the right.
        float cardsWidth = news.Length * (UnlockedView.Width + Gap);
        float giftWidth = _gift.IsEmpty ? 0 : _gift.Rect.Size.X + Gap;
        _cardSpace.Object.Active = news.Length > 0;
        _cardSpace.Rect.PreferredWidth = cardsWidth - Gap;
        this.Sized(Math.Clamp(2 * WoodPanelShape.Frame + Gap + cardsWidth + giftWidth, LeastWidth, MostWidth), Height);
    }
}
