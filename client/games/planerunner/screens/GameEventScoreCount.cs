using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>Shows the points of a race. For each new point, a flag flies from the plane to the counter.</summary>
public sealed class GameEventScoreCount : UIComponent, IUpdate
{
    /// <summary>How long a flag flies, and the interval between two flags, in seconds.</summary>
    const float flyDuration = .45f, flyRate = .1f;

    /// <summary>The maximum number of flags that wait at the plane. Further points are added without a flag.</summary>
    const int MostWaiting = 10;

    readonly Image _flag = Icons.Image("flag", 116);
    readonly Label _count = Lettering.Outlined("", 68, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .15f);
    readonly ViewPool<FlyEffectView> _effectViewPool;
    RepeatedSound? _sound;
    PulseAnimation _pulse = new(.12f, .2f);

    /// <summary>The points of the race, and the number on the counter. The number only changes when all flags have left the plane.</summary>
    int _score, _shownScore;

    /// <summary>The number of flags that wait at the plane, and the time until the next one can leave, in seconds.</summary>
    int _waitingFlags;
    float _timeToNext;

    Vector2 _planePosition;

    /// <param name="effects">The component over the whole screen in which the flags fly.</param>
    public GameEventScoreCount(UIComponent effects)
    {
        _effectViewPool = new(() => effects.Object.AddChild(new FlyEffectView { Icon = _flag.Sprite, Arrived = Arrive }));
        With = [new TitleBoardShape(112).Drawn()];
        Children = [_flag.Around(66, 46), _count.Around(172, 50)];
        this.Sized(286, 112);
    }

    /// <summary>Resets the counter before a race, when no flag is in the air. Completes when the flags are created, so that the race won't stutter.</summary>
    public Task Reset(RepeatedSound sound)
    {
        _sound = sound;
        _score = _shownScore = _waitingFlags = 0;
        _count.Text = RaceNumbers.GetText(0);
        return _effectViewPool.Prepare(MostWaiting);
    }

    /// <summary>Sends a flag to the counter for each point that the plane has just collected.</summary>
    /// <param name="score">The points of the race. They never decrease.</param>
    /// <param name="plane">The position of the plane, in screen pixels.</param>
    public void UpdateCount(int score, Vector2 plane)
    {
        _waitingFlags = Math.Min(_waitingFlags + score - _score, MostWaiting);
        _score = score;
        _planePosition = plane;
    }

    public void Update()
    {
        _pulse.Update(_flag.Object);
        _timeToNext -= App.Clock.Delta;
        if (_timeToNext > 0)
            return;
        if (_waitingFlags > 0)
            SendFlag();
        else if (_shownScore != _score)
        {
            _shownScore = _score;
            _count.Text = RaceNumbers.GetText(_score);
        }
    }

    void SendFlag()
    {
        _waitingFlags--;
        _timeToNext = flyRate;
        _sound?.Play();
        _effectViewPool.CreateObject().Spawn(_planePosition, _flag, flyDuration);
    }

    void Arrive(FlyEffectView view)
    {
        _effectViewPool.RemoveObject(view);
        _pulse.Begin();
    }
}
