namespace Corvane.Gui.Story;

/// <summary>The card of an action on the tale's screen.</summary>
public sealed class TaleActionView : UIComponent, IDataView<TaleActionData>
{
    public static readonly Lkey Complete = "Do it";

    readonly TaleActionViewState[] _states;
    readonly CanvasGroup _group = new();

    public TaleActionView(TaleScreen screen)
    {
        _states =
        [
            new DefaultActionViewState(screen, lastActionState: false),
            new DefaultActionViewState(screen, lastActionState: true),
            new TimepressActionViewState(screen)
        ];
        With = [_group];
        State = _states[0];
        foreach (var state in _states)
            this.Add(state.At(0, 0));
    }

    /// <summary>The kinds of cards: for an action that the player pays for, for the last such action of the tale, and for a timed action.</summary>
    public enum StateType { Default, LastDefault, Timepress }

    public TaleActionData Data { get; private set; } = null!;

    public TaleActionViewState State { get; private set; }

    public static StateType GetType(TaleActionData action) => action switch
    {
        TimepressTaleActionData => StateType.Timepress,
        DefaultTaleActionData paid when Tales.InstanceReadonly?.IsLastDefault(paid) == true => StateType.LastDefault,
        _ => StateType.Default,
    };

    public void SetData(TaleActionData data)
    {
        Data = data;
        var type = GetType(data);
        State = _states.First(state => state.Type == type);
        _states.ShowOnly(State);
        // The list reuses its cards, so this one may have left with another action.
        Rect.Shift = default;
        _group.Alpha = 1;
        State.SetData(data);
        Rect.Size = State.Rect.Size;
    }

    public void UpdateView() => SetData(Data);

    /// <summary>Moves the card away and fades it out: to the right if the action was completed, downwards if it has expired.</summary>
    public Task Leave(bool isDone) => this.Animate(0, 1, seconds: .35f, time =>
    {
        Rect.Shift = isDone ? new(180 * time, 0) : new(0, -90 * time);
        _group.Alpha = 1 - time;
    }, Ease.InQuad).InRealTime().Ended;
}
