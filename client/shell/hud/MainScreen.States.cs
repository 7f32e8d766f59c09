using Corvane.Shell;
using Corvane.World;

namespace Corvane.Gui.Shell;

// The states of the main screen, each of which shows other areas. While another screen is open, the state is None.
public sealed partial class MainScreen
{
    StateType _state;

    /// <summary>The state to which the main screen returns when the screen above has closed.</summary>
    StateType _prevState;

    /// <summary>What the player is doing. It decides which buttons are visible.</summary>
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

    /// <summary>The usual state of the main screen on the current map.</summary>
    public static StateType DefaultState => WorldController.Instance?.CurrentScene?.DefaultMainScreenState ?? StateType.Default;

    /// <summary>Whether rewards can fly to the counters. True even while a tutorial has faded them out.</summary>
    public bool ShowsCounters => !InState(StateType.Letterbox) && !ScreenController.Instance.IsWorldBlurred;

    public bool IsEditing => stateController is IEditTool;

    public bool InState(StateType type) => _state == type;

    public void SetState(StateType type)
    {
        _state = type;
        // The base class shows the areas that belong to the state with this name.
        state = type.ToString();
        // Expeditions have counters of their own.
        Stores.Object.Active = DefaultState != StateType.Expedition;
        if (active && type == DefaultState)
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
            // If another screen is open, the state changes when that screen has closed.
            if (!active)
                _prevState = StateType.Default;
            else if (!IsDestroyed)
                SetState(StateType.Default);
        }
    }

    /// <summary>Cancels moving an object on the farm or building roads.</summary>
    /// <returns>False if the player is doing neither.</returns>
    public bool StopEdit()
    {
        if (stateController is not IEditTool tool)
            return false;
        tool.StopEditing();
        return true;
    }

    /// <summary>Lists what each state shows besides the counters.</summary>
    /// <param name="controllers">The parts that are only visible in a state of their own, such as the tool for building roads.</param>
    UIObjectState[] CreateStates(Dictionary<StateType, ObjectStateController> controllers) =>
    [
        new() { key = nameof(StateType.None) },
        new() { key = nameof(StateType.Default), enableObjects = [Quests, Events, Places, Tools] },
        new() { key = nameof(StateType.Expedition), enableObjects = [expeditionUI] },
        .. controllers.Select(part => new UIObjectState { key = $"{part.Key}", enableObjects = [part.Value], stateController = part.Value })
    ];

    protected internal override async Task OnActivate(bool push)
    {
        // If the map has changed in the meantime, the state is already that of the new map.
        if (InState(StateType.None))
            SetState(_prevState);
        await base.OnActivate(push);
        AutoScreenSystem.TryShowScreens().Forget();
    }

    protected internal override Task OnDeactivate(bool pop)
    {
        _prevState = _state;
        SetState(StateType.None);
        return base.OnDeactivate(pop);
    }
}
