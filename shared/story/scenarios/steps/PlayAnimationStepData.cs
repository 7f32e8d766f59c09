namespace Corvane;

/// <summary>Plays an animation of a character or another object.</summary>
public class PlayAnimationStepData : EntityStepData
{
    public EntityAnimationType type;
    public string animName = "";
    public bool waitComplete;

    /// <summary>Whether the animation is played at the end of the scenario if this step hasn't started by then.</summary>
    public bool alwaysOnFinish;

    public override string editorDescription => $"Play {Bold(animName)} of {Bold(TargetCaption)}{(waitComplete ? ", <b>wait</b>" : "")}";

    public override bool Validate(out string? error)
    {
        if (!base.Validate(out error))
            return false;
        return !string.IsNullOrWhiteSpace(animName) || Fail("No animation", out error);
    }

    /// <summary>The kinds of objects to which a step can refer.</summary>
    public enum EntityType
    {
        /// <summary>An object that an earlier step of the scenario has saved.</summary>
        Saved = 0,
        CitySlot = 1,
        TaleEntity = 2,
    }
}

public enum EntityAnimationType
{
    /// <summary>An animation state of the model, given by its name.</summary>
    Playable = 0,

    /// <summary>An animation that the code of the entity or its view plays, given by its name.</summary>
    Animator = 1,
}
