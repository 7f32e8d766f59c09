using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Owner of the open screens. Each change of their stack waits for the one before.</summary>
/// <remarks>Never await a show or a close inside a screen's own steps: it would wait for itself.</remarks>
public sealed class ScreenController : UIComponent, IUpdate
{
    static ScreenController? s_instance;

    readonly List<UIScreen> _stack = [];
    Task _operations = Task.CompletedTask;

    ScreenController() => With = [KitCanvas.Create()];

    public static ScreenController Instance => s_instance.Alive() ?? (s_instance = App.Scenes.Create("UI").Add(new ScreenController()));

    /// <summary>A screen is opening or closing. A tap that would open another one belongs to what was there before.</summary>
    public bool InTransition => !_operations.IsCompleted;

    public UIScreen? Peek() => _stack.Count > 0 ? _stack[^1] : null;

    /// <summary>Ends when the screen is open.</summary>
    public Task Show(UIScreen screen) => Queue(async () =>
    {
        Peek()?.OnDeactivate();
        _stack.Add(screen);
        Object.AddChild(screen);
        screen.OnActivate();
        await screen.OnOpen();
    });

    /// <summary>Closes the screen and all above it.</summary>
    public Task PopScreen(UIScreen screen) => Queue(async () =>
    {
        while (_stack.Contains(screen))
        {
            var top = _stack[^1];
            _stack.RemoveAt(_stack.Count - 1);
            top.OnDeactivate();
            Peek()?.OnActivate();
            await top.OnClose();
            top.DestroyObject();
            top.SetClosed();
        }
    });

    /// <summary>Escape closes what is on top, but never the counters. With nothing else open it ends what the player does in the world.</summary>
    public void Update()
    {
        if (!App.Input.Pressed(Key.Escape) || InTransition)
            return;
        if (_stack.Count > 1)
            Peek()!.Close();
        else
        {
            App.Pointers.Selected = null;
            WorldController.Instance?.CurrentScene?.StartWorldTool(null);
        }
    }

    protected override void OnCreate()
    {
        App.Pointers.Clicked += PlayClick;
        Own(() => App.Pointers.Clicked -= PlayClick);
    }

    static void PlayClick(SceneObject clicked)
    {
        if (clicked.Get<Button>() != null)
            SoundConfig.defaultButtonClick.PlayOnce();
    }

    Task Queue(Func<Task> operation) => _operations = RunAfter(_operations, operation);

    /// <summary>A failure belongs to those who awaited that operation; the next one runs all the same.</summary>
    static async Task RunAfter(Task before, Func<Task> operation)
    {
        await Task.WhenAny(before);
        await operation();
    }
}
