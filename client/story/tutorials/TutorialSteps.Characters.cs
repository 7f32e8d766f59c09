using Corvane.Gui;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

// Steps in which a character speaks about an object in the world, such as a building that the player has to open. The characterPivot is the point of the
// object at which the character stands, and the arrowPivot the one at which an arrow points. The textPivot is the side of the screen for the text. Analytics
// report the end of a step under its label.
public static partial class TutorialSteps
{
    /// <summary>Moves the character to the target, shows the text and waits for a click. The character stays.</summary>
    public static async Task MoveToCharacterAnyTap(
        CharacterData character, SceneObject target, LString text, Pivot? characterPivot = null, Pivot? textPivot = null, CharacterAnimType? animation = null)
    {
        await TutorialHelpers.MoveToCharacter(character, target, characterPivot, animation);
        await AnyTap().ShowText(text, character, textPivot);
    }

    /// <summary>Moves the character to an entity, shows the text and waits until the player taps the entity. Then the character disappears.</summary>
    public static Task MoveToCharacterEntityTap(
        CharacterData character, EntityBehaviour target, LString text, Pivot? characterPivot = null, Pivot? textPivot = null,
        Pivot? arrowPivot = null, CharacterAnimType? animation = null, string label = "") =>
        MoveToCharacterEntitiesTap(character, [target], text, characterPivot, textPivot, arrowPivot, animation, label);

    /// <summary>Moves the character to the first entity, shows the text and waits for a tap on one of the entities. Then the character disappears.</summary>
    public static async Task MoveToCharacterEntitiesTap(
        CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString text, Pivot? characterPivot = null, Pivot? textPivot = null,
        Pivot? arrowPivot = null, CharacterAnimType? animation = null, string label = "")
    {
        await TutorialHelpers.MoveToCharacter(character, targets[0], characterPivot, animation);
        await ForceTapWorld(targets, pivot: arrowPivot).ShowText(text, character, textPivot).Track(label);
        TutorialBehaviour.Instance.DestroyCharacter(character);
    }

    /// <summary>Moves the character to the first entity, and waits until a tap on one of the entities opens a screen. Then the character disappears.</summary>
    public static async Task<T> MoveToCharacterOpen<T>(
        CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString text, Pivot characterPivot, Pivot? arrowPivot = null, string label = "")
        where T : UIScreen
    {
        await TutorialHelpers.MoveToCharacter(character, targets[0], characterPivot, CharacterAnimType.Greeting);
        var screen = await ForceOpen<T>(character, targets, text, arrowPivot, label);
        TutorialBehaviour.Instance.DestroyCharacter(character);
        return screen;
    }

    /// <summary>Waits until the player has opened a screen by tapping one of the entities.</summary>
    /// <remarks>A tap may have no effect, for example during an animation, so only the open screen ends the step.</remarks>
    /// <param name="mentioned">Another object to highlight, for example because the text mentions it.</param>
    public static async Task<T> ForceOpen<T>(
        CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString? text, Pivot? arrowPivot = null, string label = "",
        SceneObject? mentioned = null) where T : UIScreen
    {
        // Creates the screen while the player is reading, so that it opens without a delay.
        ScreenController.Instance.PreloadScreens(typeof(T)).Forget();
        await ForceTapWorld(targets, finish: false, arrowPivot)
            .AddFinishCondition(() => ScreenController.Instance.IsScreen<T>())
            .Highlight(mentioned)
            .ShowText(text, character)
            .Track(label);
        return await TutorialHelpers.WaitForScreen<T>(active: true);
    }
}
