namespace Corvane.Gui.Story;

/// <summary>A bookmark at the end of a tale that tells when the next tale starts.</summary>
sealed class NextTaleBookmark : UIComponent
{
    const float CaptionSize = 28, CaptionWidth = 206, TextWidth = 202;

    readonly Label _caption = Lettering.Outlined("", CaptionSize, Tone.Sky.Ink), _nextTaleText = Lettering.Plain("", 22, Palette.White).Centred(1.05f, 18);

    /// <summary>The level at which the next tale starts. <see cref="_newBadge"/> replaces it if the tale can start now.</summary>
    readonly Image _levelBadge = Icons.Image("exp", 92);
    readonly Label _levelText = Lettering.Outlined("", 34);
    readonly UIComponent _newBadge = new Badge("!", Tone.Honey, 32);

    public NextTaleBookmark()
    {
        _levelBadge.Add(_levelText.On(Anchor.Center, y: -2));
        With = [new BookmarkShape(Tone.Sky).Drawn()];
        Children = [_caption.On(Anchor.Top, y: 32), _nextTaleText, _levelBadge.On(Anchor.Top, y: 164), _newBadge.On(Anchor.Top, y: 164)];
    }

    /// <param name="next">The next tale, or null if there are no more tales yet.</param>
    public void Show(TaleData? next)
    {
        if (next == null)
            SetContent(TaleCompleteScreen.NextTale, TaleCompleteScreen.NextTaleWait, badge: null);
        else if (next.GetRequirement() == null)
            SetContent(TaleCompleteScreen.NextTale, TaleCompleteScreen.NextTaleUnlocked[next.caption], _newBadge);
        else
        {
            _levelText.Text = $"{next.level}";
            SetContent(next.caption, TaleCompleteScreen.NextTaleLocked[next.level], _levelBadge);
        }
    }

    /// <param name="badge">The badge to show below the text. With null, the text is larger and fills the space of the badge, too.</param>
    void SetContent(Lkey caption, LString text, UIComponent? badge)
    {
        _caption.Localized(caption);
        _caption.FontSize = Lettering.Fitting(caption.ToString(), CaptionSize, CaptionWidth);
        _nextTaleText.Localized(text);
        _nextTaleText.FontSize = badge == null ? 28 : 22;
        _nextTaleText.Sized(TextWidth, badge == null ? 150 : 70).In(Anchor.Top, new(0, 48, 0, 0));
        _levelBadge.Object.Active = badge == _levelBadge;
        _newBadge.Object.Active = badge == _newBadge;
    }
}
