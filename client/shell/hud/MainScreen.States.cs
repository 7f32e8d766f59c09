using Corvane.Shell;
using Corvane.World;

namespace Corvane.Gui.Shell;

// The states of the main screen. Each shows the buttons that the player needs for one activity.
public sealed partial class MainScreen
{
    /// <summary>The state that returns when the screen above the main screen has closed. Only used while there is such a screen.</summary>
    StateType _prevState;

    public enum StateType
    {
        /// <summary>Only the counters are visible, because another screen is open or about to open.</summary>
        None = 0,
        Default = 1,

        /// <summary>The player moves an object on the farm. Instead of the usual buttons, those of this tool are visible.</summary>
        Editing = 2,
        RoadBuilding = 3,

        /// <summary>A scenario is running. Its black bars and its skip button replace everything, including the counters.</summary>
        Letterbox = 4,
        Expedition = 5,
    }

    /// <summary>The usual state on the current map: <see cref="StateType.Expedition"/> on an expedition, otherwise <see cref="StateType.Default"/>.</summary>
    public static StateType DefaultState => WorldController.Instance?.CurrentScene?.DefaultMainScreenState ?? StateType.Default;

    /// <summary>Whether rewards can fly to the counters. True even while a tutorial has faded them out.</summary>
    public bool ShowsCounters => !InState(StateType.Letterbox) && !ScreenController.Instance.IsWorldBlurred;

    /// <summary>Whether the player moves an object on the farm or builds roads.</summary>
    public bool IsEditing => stateController is IEditTool;

    /// <summary>The current state. The base class stores its name.</summary>
    StateType CurrentState { get => Enum.Parse<StateType>(state!); set => state = value.ToString(); }

    public bool InState(StateType type) => state == type.ToString();

    /// <summary>Shows the buttons of a state. If it is the usual one, screens that have waited for it open automatically.</summary>
    public void SetState(StateType type)
    {
        CurrentState = type;
        // Expeditions have counters of their own.
        Stores.Object.Active = DefaultState != StateType.Expedition;
        if (active && type == DefaultState)
            AutoScreenSystem.TryShowScreens().Forget();
    }

    public void SetDefaultState() => SetState(DefaultState);

    /// <summary>Switches to a state until a task has ended, and then to <see cref="StateType.Default"/>. Only for the farm and the town.</summary>
    public async Task<T> During<T>(StateType type, Task<T> work)
    {
        SetState(type);
        try
        {
            return await work;
        }
        finally
        {
            if (active && !IsDestroyed)
                SetState(StateType.Default);
            else
                // OnActivate sets this state when the screen above this one has closed. If the game has restarted instead, nothing reads it.
                _prevState = StateType.Default;
        }
    }

    /// <summary>Cancels moving an object on the farm or building roads. Returns false if the player is doing neither.</summary>
    public bool StopEdit()
    {
        if (stateController is not IEditTool tool)
            return false;
        tool.StopEditing();
        return true;
    }

    /// <summary>Called when another screen opens above the main screen.</summary>
    protected internal override Task OnDeactivate(bool pop)
    {
        _prevState = CurrentState;
        SetState(StateType.None);
        return base.OnDeactivate(pop);
    }

    /// <summary>Called when the main screen has opened, and whenever the screen above it has closed.</summary>
    protected internal override async Task OnActivate(bool push)
    {
        // If the main screen has just opened, or the map has changed behind the other screen, a new state is already set.
        if (InState(StateType.None))
            // SetState isn't needed: the map is the same as before, and the screens that have waited open below.
            CurrentState = _prevState;
        await base.OnActivate(push);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    /// <summary>Lists what each state shows besides the counters.</summary>
    /// <param name="controllers">The parts that features have registered for the other states: the tools for editing, and the black bars of scenarios.</param>
    UIObjectState[] CreateStates(Dictionary<StateType, ObjectStateController> controllers) =>
    [
        new() { key = nameof(StateType.None) },
        new() { key = nameof(StateType.Default), enableObjects = [Quests, Events, Places, Tools] },
        new() { key = nameof(StateType.Expedition), enableObjects = [expeditionUI] },
        .. controllers.Select(part => new UIObjectState { key = $"{part.Key}", enableObjects = [part.Value], stateController = part.Value })
    ];
}
