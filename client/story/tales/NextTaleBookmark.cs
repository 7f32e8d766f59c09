namespace Corvane.Gui.Story;

/// <summary>A bookmark at the end of a tale that tells when the next tale starts.</summary>
sealed class NextTaleBookmark : UIComponent
{
    const float TextWidth = 202, TextHeight = 70;

    readonly Label _caption = Lettering.Outlined("", 28, Tone.Sky.Ink), _nextTaleText = Lettering.Plain("", 22, Palette.White).Centred(1.05f, 18);

    /// <summary>The level at which the next tale starts. <see cref="_newBadge"/> replaces it if the tale can start now.</summary>
    readonly Image _levelBadge = Icons.Image("exp", 92);
    readonly Label _levelText = Lettering.Outlined("", 34);
    readonly UIComponent _newBadge = new Badge("!", Tone.Honey, 32);

    public NextTaleBookmark()
    {
        _levelBadge.Add(_levelText.On(Anchor.Center, y: -2));
        With = [new BookmarkShape(Tone.Sky).Drawn()];
        Children =
        [
            _caption.On(Anchor.Top, y: 32),
            _nextTaleText.Sized(TextWidth, TextHeight).In(Anchor.Top, new(0, 48, 0, 0)),
            _levelBadge.On(Anchor.Top, y: 164),
            _newBadge.On(Anchor.Top, y: 164)
        ];
    }

    /// <param name="next">The next tale, or null if there are no more tales yet.</param>
    public void Show(TaleData? next)
    {
        bool isLocked = next?.GetRequirement() != null;
        _levelBadge.Object.Active = isLocked;
        _newBadge.Object.Active = next != null && !isLocked;
        _levelText.Text = $"{next?.level}";
        if (next == null)
            SetText(TaleCompleteScreen.NextTale, TaleCompleteScreen.NextTaleWait);
        else if (isLocked)
            SetText(next.caption, TaleCompleteScreen.NextTaleLocked[next.level]);
        else
            SetText(TaleCompleteScreen.NextTale, TaleCompleteScreen.NextTaleUnlocked[next.caption]);
        // If there is no next tale, the text has more space, since there is no badge below it.
        _nextTaleText.FontSize = next == null ? 28 : 22;
        _nextTaleText.Sized(TextWidth, next == null ? 150 : TextHeight);
    }

    void SetText(Lkey caption, LString text)
    {
        _caption.Localized(caption);
        _caption.FontSize = Lettering.Fitting(caption.ToString(), 28, TextWidth + 4);
        _nextTaleText.Localized(text);
    }
}
