namespace Corvane.Gui.Games;

/// <summary>A message beside the button of the logbook. It fades out after some seconds.</summary>
sealed class LogbookMessage : UIComponent
{
    /// <summary>How long a message stays visible, and how long it then fades, in seconds.</summary>
    const float ShowTime = 8, FadeTime = 2;

    readonly CanvasGroup _fade = new();
    readonly Label _text = Lettering.Plain("", 28);
    Tween? _hiding;

    public LogbookMessage()
    {
        With = [_fade];
        Children = [new Bubble(_text) { Padding = new(24, 18), TailLength = 22, TailFrom = new(0, .5f), Rect = { Anchor = Anchor.Left } }];
        Object.Active = false;
    }

    /// <summary>Called when a message has faded out, and when it is hidden or replaced before that.</summary>
    public Action? Ended { get; init; }

    /// <param name="stays">Whether the message stays visible until it is hidden or replaced. <see cref="Ended"/> isn't called then.</param>
    public void ShowNotification(Lkey text, bool stays = false)
    {
        _hiding?.Kill();
        _text.Localized(text);
        Object.Active = true;
        _fade.Alpha = 1;
        if (!stays)
            _hiding = _fade.FadeTo(0, FadeTime).After(ShowTime).OnEnd(_ =>
            {
                Object.Active = false;
                Ended?.Invoke();
            });
    }

    public void Hide()
    {
        _hiding?.Kill();
        Object.Active = false;
    }
}
