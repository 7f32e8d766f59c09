namespace Corvane.Gui.Story;

/// <summary>A bookmark at the end of a tale that tells when the next tale starts.</summary>
sealed class NextTaleBookmark : UIComponent
{
    const float CaptionSize = 28;

    readonly Label _caption = Lettering.Outlined("", CaptionSize, Tone.Sky.Ink);
    readonly Label _nextTaleText = Lettering.Plain("", 22, Palette.White).Centred(1.05f, 18);
    readonly Label _levelText = Lettering.Outlined("", 34);

    // At most one of the badges is visible: the required level, or a sign that the next tale can start now.
    readonly Image _levelBadge = Icons.Image("exp", 92);
    readonly Badge _newBadge = new("!", Tone.Honey, 32);

    public NextTaleBookmark()
    {
        _levelBadge.Add(_levelText.On(Anchor.Center, y: -2));
        With = [new BookmarkShape(Tone.Sky).Drawn()];
        Children = [_caption.On(Anchor.Top, y: 32), _nextTaleText, _levelBadge.On(Anchor.Top, y: 164), _newBadge.On(Anchor.Top, y: 164)];
    }

    /// <param name="next">The next tale, or null if there are no more tales yet.</param>
    public void Show(TaleData? next)
    {
        _levelText.Text = $"{next?.level}";
        // The texts belong to TaleCompleteScreen, because their keys contain its name.
        if (next == null)
            SetContent(TaleCompleteScreen.NextTale, TaleCompleteScreen.NextTaleWait, badge: null);
        else if (next.GetRequirement() == null)
            SetContent(TaleCompleteScreen.NextTale, TaleCompleteScreen.NextTaleUnlocked[next.caption], _newBadge);
        else
            SetContent(next.caption, TaleCompleteScreen.NextTaleLocked[next.level], _levelBadge);
    }

    void SetContent(Lkey caption, LString text, UIComponent? badge)
    {
        _caption.Localized(caption);
        _caption.FontSize = Lettering.Fitting(caption.ToString(), CaptionSize, width: 206);
        _nextTaleText.Localized(text);
        _levelBadge.Object.Active = badge == _levelBadge;
        _newBadge.Object.Active = badge == _newBadge;
        // Without a badge, the text is larger and fills the space of the badge, too.
        _nextTaleText.FontSize = badge == null ? 28 : 22;
        _nextTaleText.Sized(202, badge == null ? 150 : 70).In(Anchor.Top, new(0, 48, 0, 0));
    }
}
