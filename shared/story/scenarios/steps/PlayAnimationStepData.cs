namespace Corvane;

/// <summary>Plays an animation of a character or another object, which <see cref="EntityStepData"/> identifies.</summary>
public class PlayAnimationStepData : EntityStepData
{
    /// <summary>Whether the object's model plays the animation, or its code.</summary>
    public EntityAnimationType type;

    /// <summary>The name by which the model or the code knows the animation.</summary>
    public string animName = "";

    /// <summary>Whether the following steps wait until the animation has ended.</summary>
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

    /// <summary>The kinds of objects to which a step can refer. Not only this step uses them: see <see cref="EntityStepData.entityType"/>.</summary>
    public enum EntityType
    {
        /// <summary>An object that an earlier step of the scenario has saved.</summary>
        Saved = 0,

        /// <summary>A building or decoration of the town.</summary>
        CitySlot = 1,

        /// <summary>An object that belongs to a tale.</summary>
        TaleEntity = 2,
    }
}

public enum EntityAnimationType
{
    /// <summary>The model plays one of its animation states.</summary>
    Playable = 0,

    /// <summary>The code of the entity or of its view plays the animation, and may do more than that.</summary>
    Animator = 1,
}
