/*
 * Walks through the arrow's directions on the feed mill, one tap per direction: first the named
 * pivots, then a full turn in small steps. The text shows which pivot is in use.
 */
using Corvane.Farm;
using Corvane.Story;

namespace Corvane.Tutorials;

/// <summary>Shows developers the arrow of tutorials from all sides, with a text that names each side.</summary>
public static class ArrowTestTutorial
{
    /// <summary>
    /// In degrees. It should divide 360 evenly: 5 gives 72 steps, from 0 to 355.
    /// </summary>
    const int Turn = 5;

    static readonly (string Name, Pivot Pivot)[] Named =
    [
        ("Pivot.center", Pivot.center),
        ("Pivot.middleTop", Pivot.middleTop),
        ("Pivot.topLeft", Pivot.topLeft),
        ("Pivot.middleLeft", Pivot.middleLeft),
        ("Pivot.bottomLeft", Pivot.bottomLeft),
        ("Pivot.middleBottom", Pivot.middleBottom),
        ("Pivot.bottomRight", Pivot.bottomRight),
        ("Pivot.middleRight", Pivot.middleRight),
        ("Pivot.topRight", Pivot.topRight),
    ];

    public static Task Start() => TutorialSystem.Start(Steps);

    static async Task Steps()
    {
        var mill = GameScenePlayerMap.Get()?.GetEntity(GlobalConfigs.Instance.entities.feedMill.itemId) ?? throw new AbortTutorialException("No FeedMill");
        await TutorialHelpers.MoveCameraTo(mill);
        // The custom pivots all stay at the middle (.5, .5) and differ only in angle, so i = 9 is
        // labelled "Pivot.custom 45 deg".
        foreach (var (name, pivot) in Named.Concat(
            Enumerable.Range(0, 360 / Turn).Select(i => ($"Pivot.custom {i * Turn} deg", new Pivot(.5f, .5f, i * Turn)))))
            await TutorialSteps.AnyTap().AddArrow(mill, pivot).ShowText((LString)name, GlobalConfigs.Instance.characters.ivy, Pivot.topRight);
    }
}
