namespace Corvane.Gui.Games;

/// <summary>A message beside the button of the logbook. Only the last message is visible.</summary>
sealed class LogbookMessage : UIComponent
{
    /// <summary>How long a message stays visible, and how long it then fades, in seconds.</summary>
    const float ShowTime = 8, FadeTime = 2;

    readonly CanvasGroup _opacity = new();
    readonly Label _text = Lettering.Plain("", 28);
    Tween? _fading;

    public LogbookMessage()
    {
        With = [_opacity];
        Children = [new Bubble(_text) { Padding = new(24, 18), TailLength = 22, TailFrom = new(0, .5f), Rect = { Anchor = Anchor.Left } }];
        Object.Active = false;
    }

    /// <summary>Shows a message that fades out after some seconds. Completes when it has faded out, or is hidden or replaced before that.</summary>
    public Task ShowNotification(Lkey text)
    {
        ShowUntilHidden(text);
        _fading = _opacity.FadeTo(0, FadeTime).After(ShowTime).OnEnd(_ => Object.Active = false);
        return _fading.Ended;
    }

    public void ShowUntilHidden(Lkey text)
    {
        Hide();
        _text.Localized(text);
        _opacity.Alpha = 1;
        Object.Active = true;
    }

    public void Hide()
    {
        _fading?.Kill();
        Object.Active = false;
    }
}
