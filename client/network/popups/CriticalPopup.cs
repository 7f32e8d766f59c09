using Corvane.Kit;

namespace Corvane.Gui.Network;

/// <summary>Tells the player why the game can't continue.</summary>
/// <remarks>The popup is in front of all screens and isn't part of the screen stack. It locks all screens, so it must detect clicks itself.</remarks>
public abstract class CriticalPopup : UIComponent, IUpdate
{
    const float Width = 860, TextSize = 34, PictureSize = 260;

    readonly Dictionary<UIRect, Action> _interactionCallbacks = [];
    readonly Popup _popup;
    readonly Label _text = Lettering.Sentence("", TextSize);

    /// <summary>Locks all screens while the popup is shown. Null if it is hidden.</summary>
    LockInstance? _screenLock;

    /// <summary>Completes for all callers of <see cref="Show"/> when the popup is hidden.</summary>
    TaskCompletionSource<bool>? _taskCompletionSource;

    /// <summary>The first finger that touched the screen in the last frame, or null.</summary>
    Touch? _touch;

    /// <param name="pers">The picture of a character who apologises, or null.</param>
    /// <param name="buttons">The buttons, from left to right.</param>
    protected CriticalPopup(Image? pers, params BlockButton[] buttons)
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Critical;
        With = [canvas];
        _popup = new Popup("", Width, buttons.Length > 0 ? 520 : 410);
        _popup.Content.Object.AddChild(new Panel
        {
            With = [new Row { Gap = 36, Align = new(0, .5f), Padding = new(60, 0) }],
            Rect = { Anchor = Anchor.FillTop, Position = new(0, -60), Size = new(0, PictureSize) },
            Children = pers == null ? [_text] : [pers, _text],
        });
        foreach (var button in buttons)
            button.Rect.Size = new(340, 96);
        _popup.Content.Object.AddChild(new Panel
        {
            With = [new Row { Gap = 30, Align = new(.5f) }],
            Rect = { Anchor = Anchor.FillBottom, Position = new(0, 32), Size = new(0, 96) },
            Children = [.. buttons.Select(button => button.Object)],
        });
        Children = [new Image { Color = Palette.Dim.Fade(.59f), Rect = { Anchor = Anchor.Fill, Margins = 0 } }, _popup];
    }

    protected virtual bool IsInteractable => true;

    /// <summary>Shows the popup and waits until it is hidden. Some popups are never hidden.</summary>
    /// <returns>Always true.</returns>
    public async Task<bool> Show()
    {
        // Show can be called twice before Hide, which releases only one lock.
        _screenLock ??= ScreenController.LockScreen();
        await ShowInternal();
        if (!Object.Active)
        {
            Object.Active = true;
            _popup.Open();
        }
        _taskCompletionSource ??= new();
        return await _taskCompletionSource.Task;
    }

    public void Hide()
    {
        var shown = _taskCompletionSource;
        _taskCompletionSource = null;
        _screenLock?.Dispose();
        _screenLock = null;
        Object.Active = false;
        HideInternal();
        shown?.SetResult(true);
    }

    protected void SetTexts(LString header, LString text)
    {
        _popup.Board.Localized(header);
        _text.Localized(text);
    }

    /// <summary>Creates an empty image for the picture that <see cref="ShowCat"/> loads.</summary>
    protected static Image NewCat() => new() { KeepsAspect = true, Rect = { Size = new(PictureSize) } };

    /// <summary>Loads the picture of a cat into the image. Leaves the image empty if the configuration isn't loaded yet.</summary>
    protected static async Task ShowCat(Image pers)
    {
        if (GlobalConfigs.Instance is { } configs)
            pers.Sprite = await App.Assets.LoadAsync<Sprite>(configs.characters.zazoza.full.guid);
    }

    /// <summary>Calls an action when the player clicks a part of the popup.</summary>
    public void RegisterInteraction(UIRect area, Action action) => _interactionCallbacks[area] = action;

    /// <summary>Detects clicks. A finger clicks when it is lifted, the mouse when its button is pressed. Touches never appear as mouse clicks, too.</summary>
    public void Update()
    {
        var before = _touch;
        _touch = App.Input.Touches is [var first, ..] ? first : null;
        bool wasLifted = before != null && before.Value.Id != _touch?.Id;
        if (wasLifted)
            Interact(before!.Value.Position);
        else if (App.Input.Pressed(MouseButton.Left))
            Interact(App.Input.Mouse);
    }

    protected virtual Task ShowInternal() => Task.CompletedTask;

    protected virtual void HideInternal() { }

    /// <summary>Hides the popup until it is needed, which can already be the case if the game has just started.</summary>
    protected override void OnCreate() => Object.Active = _screenLock != null;

    void Interact(Vector2 position)
    {
        if (!IsInteractable)
            return;
        foreach (var (area, action) in _interactionCallbacks.ToArray())
            if (area.Object.Active && area.ContainsScreen(position))
                action();
    }
}
