using Corvane.Shell;
using Corvane.World;

namespace Corvane.Gui.Shell;

// The states of the main screen, each of which shows other areas. While another screen is open, the state is None.
public sealed partial class MainScreen
{
    /// <summary>The state to which the main screen returns when the screen above has closed.</summary>
    StateType? _prevState;

    /// <summary>The states of the main screen. They determine which areas are visible besides the counters.</summary>
    public enum StateType
    {
        /// <summary>Only the counters are visible, for example because another screen is open.</summary>
        None = 0,
        Default = 1,
        Editing = 2,
        RoadBuilding = 3,
        Letterbox = 4,
        Expedition = 5,
    }

    /// <summary>The usual state of the main screen on the current map.</summary>
    public static StateType DefaultState => WorldController.Instance?.CurrentScene?.DefaultMainScreenState ?? StateType.Default;

    /// <summary>The current state, or null before the first one. The base class shows the areas of the state with this name.</summary>
    StateType? CurrentState
    {
        get;
        set
        {
            field = value;
            state = value?.ToString();
        }
    }

    /// <summary>Whether rewards can fly to the counters. True even while a tutorial has faded them out.</summary>
    public bool ShowsCounters => !InState(StateType.Letterbox) && !ScreenController.Instance.IsWorldBlurred;

    public bool InState(StateType type) => CurrentState == type;

    public void SetState(StateType type)
    {
        CurrentState = type;
        // Expeditions have counters of their own.
        Stores.Object.Active = DefaultState != StateType.Expedition;
        bool isFree = active && type == DefaultState;
        if (isFree)
            AutoScreenSystem.TryShowScreens().Forget();
    }

    public void SetDefaultState() => SetState(DefaultState);

    /// <summary>Switches to a state until a task has ended, and then back to <see cref="StateType.Default"/>, from which all such tasks start.</summary>
    public async Task<T> During<T>(StateType type, Task<T> work)
    {
        SetState(type);
        try
        {
            return await work;
        }
        finally
        {
            ReturnToDefault();
        }
    }

    public bool IsEditing => stateController is IEditTool;

    /// <summary>Cancels moving an object on the farm or building roads.</summary>
    /// <returns>False if the player is doing neither.</returns>
    public bool StopEdit()
    {
        if (stateController is not IEditTool tool)
            return false;
        tool.StopEditing();
        return true;
    }

    protected internal override async Task OnActivate(bool push)
    {
        // If the map has changed in the meantime, the state is already that of the new map.
        if (InState(StateType.None))
            CurrentState = _prevState;
        await base.OnActivate(push);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        _prevState = CurrentState;
        SetState(StateType.None);
        return base.OnDeactivate(pop);
    }

    /// <summary>Returns to the default state. If another screen is open, this happens when that screen has closed.</summary>
    void ReturnToDefault()
    {
        if (IsDestroyed)
            return;
        if (active)
            SetState(StateType.Default);
        else
            _prevState = StateType.Default;
    }
}
