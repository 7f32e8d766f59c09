/*
 * Turns clicks, typed text, drags and turns of the wheel into short lines that go through Tell,
 * which logs each one and shows the latest. The nested Field reports its pointer events through
 * the Told callback, which the page sets to Tell. Whenever the page is enabled or the window is
 * resized, it also logs the centres of the three controls, with y counted from the top.
 */
namespace Corvane.Gallery;

/// <summary>Shows which clicks, drags, scrolls and keys arrive.</summary>
/// <remarks>The page also writes the input and the positions of the controls to the log, so that a script can test the input.</remarks>
[Template("Gallery/Controls/Input")]
public sealed class InputPage : Page
{
    readonly BlockButton _button = new(Tone.Leaf, "Click me") { FontSize = 46 };
    readonly Field _field = new();
    readonly TextField _text = new("Type here");
    readonly Label _told = Lettering.Sentence("", 28, Palette.Mocha);
    readonly Queue<string> _last = [];
    int _clicks;
    Vector2 _size;

    public InputPage()
    {
        _button.Rect.Size = new(420, 120);
        _button.Clicked = () => Tell($"clicks {++_clicks}");
        _field.Told = Tell;
        _text.Rect.Size = new(600, 64);
        _text.Changed = text => Tell($"text {text}");
        _text.Submitted = text => Tell($"entered {text}");
        _told.Rect.PreferredWidth = 1000;
        Add("Clicks", _button);
        Add("Drag and turn the wheel", _field);
        Add("Keys", _text);
        Add("Received input", _told);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(App.Window.Resized.Follow(ShowPositions));
        // The subscription reports only later changes of size, so the first positions need this
        // call.
        ShowPositions();
    }

    void ShowPositions()
    {
        _size = App.Window.Size;
        TellPlacesLater().Forget();
    }

    async Task TellPlacesLater()
    {
        await Wait.EndOfFrame;
        foreach (var (name, part) in new (string, UIComponent)[] { ("button", _button), ("field", _field), ("text", _text) })
        {
            var position = part.Rect.ScreenAt(.5f, .5f);
            // Turns y over, because ScreenAt counts from the bottom: in a window 1080 high, a y of
            // 300 is logged as 780.
            Log.Info($"{name} at {(int)position.X} {(int)(_size.Y - position.Y)}");
        }
        Tell($"window {_size.X} {_size.Y}");
    }

    void Tell(string what)
    {
        Log.Info(what);
        _last.Enqueue(what);
        // The seventh line pushes out the oldest, so six remain.
        if (_last.Count > 6)
            _last.Dequeue();
        // Typed text arrives here too, and with tags on, a part of it could be read as markup.
        _told.HasTags = false;
        _told.Text = string.Join('\n', _last);
    }

    sealed class Field : UIComponent, IPointerDragBegin, IPointerDrag, IPointerDragEnd, IPointerScroll
    {
        readonly Image _marker = Icons.Image("carrot", 96);

        public Field()
        {
            Rect.Size = new(900, 260);
            With = [new ShapeImage { Shape = WellShape.Butter }];
            Children = [_marker];
        }

        public Action<string>? Told { get; set; }

        public void OnPointerDragBegin(PointerEvent e) => Told?.Invoke("drag begins");

        public void OnPointerDrag(PointerEvent e)
        {
            if (Rect.FromScreen(e.Position, out var point))
                _marker.Rect.Position = point;
        }

        public void OnPointerDragEnd(PointerEvent e)
        {
            var offset = e.Position - e.PressPosition;
            // The sign of y is turned so that a drag downwards is positive: from (100, 500) to
            // (140, 450) it logs 40 50.
            Told?.Invoke($"drag ends after {offset.X} {-offset.Y}");
            if (!Rect.Local.Contains(_marker.Rect.Position))
                _marker.Object.MoveTo(Vector3.Zero, .3f, Ease.OutBack);
        }

        public void OnPointerScroll(PointerEvent e) => Told?.Invoke($"wheel {e.Scroll.Y}");
    }
}
