namespace Corvane.Gui.Network;

/// <summary>Tells the player why the game can't continue.</summary>
/// <remarks>The popup is in front of all screens and isn't part of the screen stack. Its lock disables all buttons, so it detects clicks itself.</remarks>
public abstract class CriticalPopup : UIComponent, IUpdate
{
    const float Width = 860, Height = 410, HeightWithButtons = 520, TextSize = 34, PictureSize = 260;

    /// <summary>The parts of the popup that react to clicks, and what they do.</summary>
    readonly Dictionary<UIRect, Action> _interactionCallbacks = [];

    readonly Popup _popup;
    readonly Label _text = Lettering.Sentence("", TextSize);

    /// <summary>The picture of a cat who apologises, or null.</summary>
    readonly Image? _pers;

    /// <summary>The lock of all screens. Null while the popup is hidden.</summary>
    LockInstance? _screenLock;

    /// <summary>Completes when the popup is hidden, for all callers of <see cref="Show"/>. Null while it is hidden.</summary>
    TaskCompletionSource? _taskCompletionSource;

    /// <summary>The first finger that touched the screen in the last frame, or null.</summary>
    Touch? _touch;

    protected CriticalPopup(bool hasCat)
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Critical;
        With = [canvas];
        _pers = hasCat ? new Image { KeepsAspect = true }.Sized(PictureSize, PictureSize) : null;
        _popup = new Popup("", Width, Height);
        var content = new Row { Gap = 36, Align = new(0, .5f), Padding = new(60, 0), Children = _pers == null ? [_text] : [_pers, _text] };
        _popup.Content.Add(content.Sized(height: PictureSize).In(Anchor.FillTop, new(0, 60, 0, 0)));
        Children = [new Image { Color = Palette.Dim.Fade(.59f) }.In(Anchor.Fill), _popup];
    }

    /// <summary>Whether the popup reacts to clicks.</summary>
    protected virtual bool IsInteractable => true;

    /// <summary>Shows the popup and waits until it is hidden. Some popups are never hidden.</summary>
    /// <returns>Always true.</returns>
    public async Task<bool> Show()
    {
        // If the popup is already shown, all callers wait for the same end.
        _screenLock ??= ScreenController.LockScreen();
        _taskCompletionSource ??= new();
        var hidden = _taskCompletionSource.Task;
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
        var shown = Utils.Take(ref _taskCompletionSource);
        Utils.Take(ref _screenLock)?.Dispose();
        _touch = null;
        Object.Active = false;
        HideInternal();
        shown?.SetResult();
    }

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

    /// <summary>Calls an action when the player clicks a part of the popup.</summary>
    public void RegisterInteraction(UIRect area, Action action) => _interactionCallbacks[area] = action;

    public void Update()
    {
        if (ReadClick() is not { } position || !IsInteractable)
            return;
        // Find all clicked parts first, because an action may change or hide the popup.
        var clicked = _interactionCallbacks.Where(part => part.Key.Object.Active && part.Key.ContainsScreen(position)).ToArray();
        foreach (var (_, action) in clicked)
            action();
    }

    /// <summary>Prepares what the popup shows. Called by each <see cref="Show"/>.</summary>
    protected virtual async Task ShowInternal()
    {
        // If the configuration isn't loaded yet, the popup has no picture.
        if (_pers != null && GlobalConfigs.Instance is { } configs)
            _pers.Sprite = await App.Assets.LoadAsync<Sprite>(configs.characters.zazoza.full.guid);
    }

    protected virtual void HideInternal() { }

    /// <summary>Hides the popup, unless <see cref="Show"/> was already called. That happens if the game has only just started.</summary>
    protected override void OnCreate() => Object.Active = _screenLock != null;

    /// <summary>Returns where the player clicks in this frame, or null. Fingers click when they are lifted, the mouse when its button is pressed.</summary>
    Vector2? ReadClick()
    {
        var before = _touch;
        _touch = App.Input.Touches is [var first, ..] ? first : null;
        if (before is { } lifted && lifted.Id != _touch?.Id)
            return lifted.Position;
        return App.Input.Pressed(MouseButton.Left) ? App.Input.Mouse : null;
    }
}
