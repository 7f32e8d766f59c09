using System.Runtime.ExceptionServices;

namespace Corvane.Story;

/// <summary>One step of a tutorial. Until it ends, the player can do only what it allows.</summary>
/// <remarks>
/// The step starts when it is created. At its end, everything that it has shown disappears. TutorialStep.Setup.cs determines what the step shows,
/// TutorialStep.Filters.cs and TutorialStep.World.cs decide what the player can do, and TutorialStep.End.cs contains the conditions that end the step.
/// </remarks>
public sealed partial class TutorialStep : Awaitable
{
    bool _completed;
    Action? _completeCallbacks;
    Exception? _completeException;

    public TutorialStep() => TutorialSystem.ActivateStep(this);

    public delegate Result Filter<in T1, in T2>(T1 what, T2 about);

    public delegate Result Filter<in T>(T about);

    /// <summary>The decision of a filter. The first bit allows the event, the second bit ends the step.</summary>
    [Flags]
    public enum Result
    {
        Deny = 0,
        Allow = 1,
        DenyAndFinish = 2,
        AllowAndFinish = 3,
    }

    /// <summary>The events that filters can allow or block. Those of pointers have the values of <see cref="PointerKind"/>.</summary>
    [Flags]
    public enum Event
    {
        UIPointerUp = (int)PointerKind.Up,
        UIPointerDown = (int)PointerKind.Down,
        UIPointerClick = (int)PointerKind.Click,
        UIPointerEnter = (int)PointerKind.Enter,
        UIPointerExit = (int)PointerKind.Exit,
        UIAllPointer = UIPointerUp | UIPointerDown | UIPointerClick | UIPointerEnter | UIPointerExit,
        UIBeginDrag = (int)PointerKind.DragBegin,
        UIEndDrag = (int)PointerKind.DragEnd,
        UIDrag = (int)PointerKind.Drag,
        UIAllDrags = UIBeginDrag | UIEndDrag | UIDrag,
        // The search for the object to tap. If it is blocked for an object, the tap can reach what is behind that object.
        WorldObjectRaycast = 256,
        WorldObjectTap = 512,
        WorldObjectLongTap = 1024,
        All = -1,
    }

    /// <summary>The name with which analytics report the end of the step. If it is empty, the step isn't reported.</summary>
    public string trackLabel { get; private set; } = "";

    /// <summary>Whether the player can't move the camera.</summary>
    public bool dragLocked { get; private set; } = true;

    /// <summary>Whether lists don't scroll if the step allows only some of their items. Dragging an item takes it out of its list instead.</summary>
    public bool listScrollLocked { get; private set; } = true;

    public bool success => _completed && _completeException == null;

    public bool tracked => !string.IsNullOrWhiteSpace(trackLabel);

    public override bool IsCompleted => _completed;

    public static ITutorialStep Start() => new TutorialStep();

    public static Event ToEvent(PointerKind kind) => (Event)kind;

    /// <summary>Ends the step. Does nothing if it has already ended.</summary>
    public void Finish()
    {
        if (_completed)
            return;
        _completed = true;
        TutorialSystem.DeactivateStep(this);
        Utils.Take(ref _completeCallbacks)?.Invoke();
    }

    /// <summary>Ends the step with an exception, which is thrown in the method that awaits the step.</summary>
    /// <remarks>If the step has already ended, only code that awaits it later gets the exception.</remarks>
    public void Abort(Exception failure)
    {
        _completeException = failure;
        Finish();
    }

    public override void GetResult()
    {
        if (_completeException != null)
            ExceptionDispatchInfo.Throw(_completeException);
    }

    public override void OnCompleted(Action continuation) => _completeCallbacks += continuation;

    public override void Cancel(Action continuation) => _completeCallbacks -= continuation;
}
