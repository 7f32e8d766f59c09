using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Shows the points of a race. For each new point, a flag flies to the counter.</summary>
public sealed class GameEventScoreCount : UIComponent, IUpdate
{
    /// <summary>How long a flag flies, and the interval between two flags, in seconds.</summary>
    const float flyDuration = .45f, flyRate = .1f;

    /// <summary>The maximum number of flags that wait to fly to the counter. Further points are added without a flag.</summary>
    const int MostFlights = 10;

    /// <summary>The texts of the usual numbers, created in advance so that counting allocates no memory. <see cref="GetText"/> creates all others.</summary>
    static readonly string[] Numbers = [.. Enumerable.Range(0, 400).Select(number => $"{number}")];

    readonly Image _flag = Icons.Image("flag", 116);
    readonly Label _count = Lettering.Outlined("", 68, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .15f);
    readonly UIComponent _effects;
    readonly ViewPool<FlyEffectView> _effectViewPool;
    RepeatedSound? _sound;
    PulseAnimation _pulse = new(.12f, .2f);

    /// <summary>The points of the race, and those that the counter shows. The counter only changes when all flags are on their way.</summary>
    int _lastScore, _shownScore;

    /// <summary>The number of flags that still have to start, and the time until the next one can, in seconds.</summary>
    int _flights;
    float _nextFlight;
    Vector2 _plane;

    /// <param name="effects">The component over the whole screen in which the flags fly.</param>
    public GameEventScoreCount(UIComponent effects)
    {
        _effects = effects;
        _effectViewPool = new(() => effects.Object.AddChild(new FlyEffectView { Icon = _flag.Sprite, Arrived = Arrive }));
        Rect.Size = new(286, 112);
        With = [new ShapeImage { Shape = new TitleBoardShape(112), TakesPointers = false }];
        Children = [_flag.Around(66, 46), _count.Around(172, 50)];
    }

    public string Text => _count.Text;

    /// <summary>Resets the counter for a new race. Completes when the flags are created, so that the race won't stutter.</summary>
    public Task Reset(RepeatedSound sound)
    {
        _sound = sound;
        _lastScore = _shownScore = _flights = 0;
        _count.Text = "0";
        return _effectViewPool.Prepare(MostFlights);
    }

    /// <param name="score">The points of the race. They never decrease.</param>
    /// <param name="plane">The position of the plane, in screen pixels. The flags start there.</param>
    public void UpdateCount(int score, Vector2 plane)
    {
        _flights = Math.Min(_flights + score - _lastScore, MostFlights);
        _lastScore = score;
        _plane = plane;
    }

    public static string GetText(int number) => number < Numbers.Length ? Numbers[number] : $"{number}";

    public void Update()
    {
        _pulse.Update(_flag.Object);
        _nextFlight -= App.Clock.Delta;
        if (_nextFlight > 0)
            return;
        if (_flights > 0)
            StartFlight();
        else if (_shownScore != _lastScore)
        {
            _shownScore = _lastScore;
            _count.Text = GetText(_shownScore);
        }
    }

    void StartFlight()
    {
        _flights--;
        _nextFlight = flyRate;
        _effects.Rect.FromScreen(_plane, out var from);
        _sound?.Play();
        _effectViewPool.CreateObject().Spawn(from, _flag.Rect.In(_effects.Rect).Center, flyDuration);
    }

    void Arrive(FlyEffectView view)
    {
        _effectViewPool.RemoveObject(view);
        _pulse.Begin();
    }
}
