using Corvane.Kit;

namespace Corvane.Gui.Network;

/// <summary>
/// Tells the player why the game can't go on. It lies over everything and outside the stack of screens, which it locks;
/// so it reads taps by itself.
/// </summary>
public abstract class CriticalPopup : UIComponent, IUpdate
{
    const float Width = 860, TextSize = 34, PictureSize = 260;

    readonly Dictionary<UIRect, Action> _interactionCallbacks = [];
    readonly Popup _popup;
    readonly Label _text = Lettering.Sentence("", TextSize);
    LockInstance? _screenLock;
    TaskCompletionSource<bool>? _taskCompletionSource;
    bool _isActivated;
    Touch? _touch;

    /// <param name="pers">Who apologises, if anybody does.</param>
    /// <param name="buttons">From left to right.</param>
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

    /// <summary>Ends when the popup is hidden again; some never are.</summary>
    public async Task<bool> Show()
    {
        _isActivated = true;
        // Shown twice, it is hidden once.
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

    /// <summary>The cat who sleeps on the telephone exchange.</summary>
    protected static Image NewCat() => new() { KeepsAspect = true, Rect = { Size = new(PictureSize) } };

    /// <summary>Without its picture the popup tells the same.</summary>
    protected static async Task ShowCat(Image pers)
    {
        if (GlobalConfigs.Instance is { } configs)
            pers.Sprite = await App.Assets.LoadAsync<Sprite>(configs.characters.zazoza.full.guid);
    }

    /// <summary>Runs the action when the player taps there.</summary>
    public void RegisterInteraction(UIRect area, Action action) => _interactionCallbacks[area] = action;

    public void Update()
    {
        var before = _touch;
        _touch = App.Input.Touches is [var first, ..] ? first : null;
        if (before is { } touch && touch.Id != _touch?.Id)
            Interact(touch.Position);
        else if (App.Input.Pressed(MouseButton.Left))
            Interact(App.Input.Mouse);
    }

    protected virtual Task ShowInternal() => Task.CompletedTask;

    protected virtual void HideInternal() { }

    protected override void OnCreate() => Object.Active = _isActivated;

    void Interact(Vector2 position)
    {
        if (!IsInteractable)
            return;
        foreach (var (area, action) in _interactionCallbacks.ToArray())
            if (area.Object.Active && area.ContainsScreen(position))
                action();
    }
}
