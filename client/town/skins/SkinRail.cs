namespace Corvane.Gui.Town;

/// <summary>The panel of the <see cref="SkinScreen"/>: a rail with the cards of the skins, and a sign with the building's name and a button.</summary>
sealed class SkinRail : UIComponent
{
    readonly ScrollView _scroll = new() { Horizontal = true, With = [new TouchArea()] };
    readonly Row _row = new() { Gap = 26, Padding = new(16, 0), FitsWidth = true };

    /// <param name="apply">The button below the sign, which saves the selected skins. The screen handles its clicks.</param>
    public SkinRail(BlockButton apply, Action close)
    {
        _scroll.Content = _row.Rect;
        this.Sized(HangerRail.Width, HangerRail.Height);
        Children = [new HangerRail(_scroll, Title, apply), RoundButton.Close(close).On(Anchor.TopRight, 50, 66)];
    }

    public TitleBoard Title { get; } = new("", 44, HangerRail.SignWidth) { LongestText = 330 };

    public IEnumerable<SkinView> Cards => _row.Object.AllBelow<SkinView>().ToArray();

    public void Clear() => _row.Object.DestroyChildren();

    /// <summary>Replaces the cards, and scrolls to the first one.</summary>
    /// <param name="worn">The skin that the building has now. Its card gets a check mark. Null is the building without a skin.</param>
    public void Show(IEnumerable<SkinViewData> skins, CitySlotSkinData? worn, Action<SkinViewData> clicked)
    {
        // The cards lean to the left and to the right in turn.
        _row.Refill(skins.Select((skin, i) => new SkinView(skin, lean: i % 2 == 0 ? .9f : -.9f, isWorn: skin.SkinData == worn, () => clicked(skin))));
        _scroll.Value = default;
    }

    public void ScrollTo(SkinView card) => _scroll.ScrollTo(card.Rect, 0);
}
