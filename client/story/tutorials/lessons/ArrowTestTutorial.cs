/*
 * Moves the camera to the feed mill and then points an arrow at it in one step after another,
 * first from the named pivots and then around a full circle, each labelled with its name or angle.
 */
using Corvane.Farm;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>For developers: the arrow from all sides, with a text that names each.</summary>
public static class ArrowTestTutorial
{
    /// <summary>
    /// Degrees between two arrows of the circle. The count 360 / Turn is an integer division: 5
    /// gives 72 arrows, from 0° to 355°, while 7 would give 51 and leave a wider gap after 350°.
    /// </summary>
    const int Turn = 5;

    static readonly (string Name, Pivot Pivot)[] Named =
    [
        (nameof(Pivot.center), Pivot.center),
        (nameof(Pivot.middleTop), Pivot.middleTop),
        (nameof(Pivot.topLeft), Pivot.topLeft),
        (nameof(Pivot.middleLeft), Pivot.middleLeft),
        (nameof(Pivot.bottomLeft), Pivot.bottomLeft),
        (nameof(Pivot.middleBottom), Pivot.middleBottom),
        (nameof(Pivot.bottomRight), Pivot.bottomRight),
        (nameof(Pivot.middleRight), Pivot.middleRight),
        (nameof(Pivot.topRight), Pivot.topRight),
    ];

    public static Task Start() => TutorialSystem.Start(Steps);

    static async Task Steps()
    {
        // A missing map ends the lesson here just as a missing mill does, before the camera moves.
        var mill = GameScenePlayerMap.Get()?.GetEntity(GlobalConfigs.Instance.entities.feedMill.itemId) ?? throw new AbortTutorialException("No FeedMill");
        await TutorialHelpers.MoveCameraTo(mill);
        foreach (var (name, pivot) in Named.Concat(Enumerable.Range(0, 360 / Turn).Select(i => ($"{i * Turn}°", new Pivot(.5f, .5f, i * Turn)))))
            await TutorialSteps.AnyTap().AddArrow(mill, pivot).ShowText((LString)name, GlobalConfigs.Instance.characters.ivy, Pivot.topRight);
    }
}
