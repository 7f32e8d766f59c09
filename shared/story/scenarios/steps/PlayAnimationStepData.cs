namespace Corvane;

/// <summary>Somebody or something moves in a way of its own.</summary>
public class PlayAnimationStepData : EntityStepData
{
    public EntityAnimationType type;
    public string animName = "";
    public bool waitComplete;

    /// <summary>Also when the scene was skipped before it came so far.</summary>
    public bool alwaysOnFinish;

    public override string editorDescription => $"Play {Bold(animName)} of {Bold(TargetCaption)}{(waitComplete ? ", <b>wait</b>" : "")}";

    public override bool Validate(out string? error)
    {
        if (!base.Validate(out error))
            return false;
        return !string.IsNullOrWhiteSpace(animName) || Fail("No animation", out error);
    }

    /// <summary>Whom a step is about.</summary>
    public enum EntityType
    {
        /// <summary>What the scene brought in.</summary>
        Saved = 0,
        CitySlot = 1,
        TaleEntity = 2,
    }
}

public enum EntityAnimationType
{
    /// <summary>A state of the model, by its name.</summary>
    Playable = 0,

    /// <summary>A movement that its behaviour knows, by its name.</summary>
    Animator = 1,
}
