using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Story;

/// <summary>The card of one action of the tale.</summary>
public sealed class TaleActionView : UIComponent, IDataView<TaleActionData>
{
    public static readonly Lkey Complete = "Do it";

    /// <summary>Seconds in which a card leaves.</summary>
    const float LeaveTime = .35f;

    readonly TaleActionViewState[] _states;
    readonly CanvasGroup _group = new();

    public TaleActionView(TaleScreen screen)
    {
        _states = [new DefaultActionViewState(screen, lastActionState: false), new DefaultActionViewState(screen, lastActionState: true), new TimepressActionViewState(screen)];
        With = [_group];
        State = _states[0];
        foreach (var state in _states)
            this.Add(state.At(0, 0));
    }

    public enum StateType { Default, LastDefault, Timepress }

    public TaleActionData Data { get; private set; } = null!;

    /// <summary>The look that the card has now.</summary>
    public TaleActionViewState State { get; private set; }

    public static StateType GetType(TaleActionData action) =>
        action is TimepressTaleActionData ? StateType.Timepress
        : Tales.InstanceReadonly is { LastDefaultActionLeft: true } tales && tales.GetProgress(action) is { Completed: false } ? StateType.LastDefault
        : StateType.Default;

    public void SetData(TaleActionData data)
    {
        Data = data;
        var type = GetType(data);
        foreach (var state in _states)
            if (state.Object.Active = state.Type == type)
                State = state;
        (Rect.Shift, _group.Alpha) = (default, 1);
        State.SetData(data);
        Rect.Size = State.Rect.Size;
    }

    /// <summary>Its time may be up.</summary>
    public void UpdateView() => SetData(Data);

    /// <summary>Done: it slides out to the right. Too late: it falls.</summary>
    public Task Leave(bool isDone) => this.Animate(0, 1, LeaveTime, time =>
    {
        Rect.Shift = isDone ? new(180 * time, 0) : new(0, -90 * time);
        _group.Alpha = 1 - time;
    }, Ease.InQuad).InRealTime().Ended;
}
