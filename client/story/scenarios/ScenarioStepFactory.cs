/*
 * Chooses the step class by the runtime type of the record. The constructor of Scenario calls this
 * once per node and keeps the results by record, and ScenarioGraph starts them later. A new type
 * of record needs its own case here, or a scenario that contains it can't be constructed and none
 * of its steps play.
 */
using Corvane.Gui.Story;

namespace Corvane.Story;

/// <summary>Creates the class that plays a step from the step's record.</summary>
static class ScenarioStepFactory
{
    /// <summary>
    /// Runs while the scenario is still being constructed: Data is set, but Bubbles is null and
    /// GetStep knows only the nodes before this one, so constructors of steps must not use those
    /// two.
    /// </summary>
    public static ScenarioStep Create(ScenarioStepData data, Scenario scenario) => data switch
    {
        RainStepData rain => new RainStep(rain, scenario),
        MoveCameraStepData move => new MoveCameraStep(move, scenario),
        MoveCharacterStepData move => new MoveCharacterStep(move, scenario),
        PlayAnimationStepData animation => new PlayAnimationStep(animation, scenario),
        ShowMessageStepData message => new ShowMessageStep(message, scenario),
        SpawnObjectStepData spawn => new SpawnObjectStep(spawn, scenario),
        WaitStepData wait => new WaitStep(wait, scenario),
        ShowSceneMessageStepData message => new ShowSceneMessageStep(message, scenario),
        DestroyObjectStepData destroy => new DestroyObjectStep(destroy, scenario),
        ShowBlackScreenStepData screen => new ShowScreenStep<BlackScreen, ShowBlackScreenStepData>(screen, scenario),
        ShowImageScreenStepData screen => new ShowScreenStep<ImageScreen, ShowImageScreenStepData>(screen, scenario),
        HighlightDistrictStepData district => new HighlightDistrictStep(district, scenario),
        SetEntityActiveStepData entity => new SetEntityActiveStep(entity, scenario),
        MoveObjectStepData move => new MoveObjectStep(move, scenario),
        HideDoghouseConstructStepData doghouse => new HideDoghouseConstructStep(doghouse, scenario),
        PlaySoundOnceStepData sound => new PlaySoundOnceStep(sound, scenario),
        _ => throw new NotSupportedException($"No step class for {data.GetType().Name}"),
    };
}
