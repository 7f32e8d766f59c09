namespace Corvane.Gui.Network;

/// <summary>Tells the player why the game can't continue. The popup is in front of all screens and isn't part of the screen stack.</summary>
public abstract class CriticalPopup : UIComponent
{
    const float Width = 860, Height = 410, HeightWithButtons = 520, TextSize = 34, PictureSize = 260;

    readonly Popup _popup = new("", Width, Height);
    readonly Label _text = Lettering.Sentence("", TextSize);
    readonly ClickAreas _clickAreas;

    /// <summary>The picture of a cat who apologises, or null.</summary>
    readonly Image? _pers;

    /// <summary>Null while the popup is hidden.</summary>
    Showing? _showing;

    protected CriticalPopup(bool hasCat)
    {
        _clickAreas = new(() => IsInteractable);
        With = [KitCanvas.Create(CanvasOrder.Critical), _clickAreas];
        _pers = hasCat ? new Image { KeepsAspect = true }.Sized(PictureSize, PictureSize) : null;
        var content = new Row { Gap = 36, Align = new(0, .5f), Padding = new(60, 0), Children = _pers == null ? [_text] : [_pers, _text] };
        _popup.Content.Add(content.Sized(height: PictureSize).In(Anchor.FillTop, new(0, 60, 0, 0)));
        Children = [new Image { Color = Palette.Dim.Fade(.59f) }.In(Anchor.Fill), _popup];
    }

    protected virtual bool IsInteractable => true;

    /// <summary>Shows the popup and waits until it is hidden. Some popups are never hidden.</summary>
    /// <returns>Always true. No caller needs this result.</returns>
    public async Task<bool> Show()
    {
        // If the popup is already shown, all callers wait for the same end.
        _showing ??= new(ScreenController.LockScreen(), new());
        var hidden = _showing.taskCompletionSource.Task;
        await ShowInternal();
        if (!hidden.IsCompleted && !Object.Active)
        {
            Object.Active = true;
            _popup.Open();
        }
        await hidden;
        return true;
    }

    public void Hide()
    {
        var ended = Utils.Take(ref _showing);
        ended?.screenLock.Dispose();
        Object.Active = false;
        HideInternal();
        ended?.taskCompletionSource.SetResult();
    }

    /// <summary>Calls an action when the player clicks a part of the popup.</summary>
    public void RegisterInteraction(UIRect area, Action action) => _clickAreas.Add(area, action);

    protected void SetTexts(LString header, LString text)
    {
        _popup.Board.Localized(header);
        _text.Localized(text);
    }

    /// <summary>Adds the buttons, from left to right, and what they do. Call it once, in the constructor.</summary>
    protected void AddButtons(params (BlockButton Button, Action Clicked)[] buttons)
    {
        _popup.Rect.Size = new(Width, HeightWithButtons);
        var row = new Row { Gap = 30, Align = new(.5f) };
        foreach (var (button, clicked) in buttons)
        {
            row.Add(button.Sized(340, 96));
            RegisterInteraction(button.Rect, clicked);
        }
        _popup.Content.Add(row.Sized(height: 96).In(Anchor.FillBottom, new(0, 0, 0, 32)));
    }

    /// <summary>Prepares what the popup shows. Called by each <see cref="Show"/>.</summary>
    protected virtual async Task ShowInternal()
    {
        // If the configuration isn't loaded yet, the popup has no picture.
        if (_pers != null && GlobalConfigs.Instance is { } configs)
            _pers.Sprite = await App.Assets.LoadAsync<Sprite>(configs.characters.zazoza.full.guid);
    }

    protected virtual void HideInternal() { }

    /// <summary>Hides the popup until <see cref="Show"/> is called.</summary>
    protected override void OnCreate() => Object.Active = _showing != null;

    /// <param name="screenLock">Locks all screens while the popup is shown.</param>
    /// <param name="taskCompletionSource">Completes for all callers of <see cref="Show"/> when the popup is hidden.</param>
    sealed record Showing(LockInstance screenLock, TaskCompletionSource taskCompletionSource);
}
