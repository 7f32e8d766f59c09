using Corvane.Gui;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

// Steps in which the player opens a screen by tapping an entity, such as a building. A character says why.
public static partial class TutorialSteps
{
    /// <summary>Waits until the player has opened a screen by tapping one of the entities. An arrow points at the first one.</summary>
    /// <param name="arrowPivot">The point of the entity at which the arrow points.</param>
    /// <param name="label">The name with which analytics report the tap. If it is empty, the tap isn't reported.</param>
    /// <param name="mentioned">Another object to highlight, for example because the text mentions it.</param>
    public static async Task<T> ForceOpen<T>(
        CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString? text, Pivot? arrowPivot = null, string label = "",
        SceneObject? mentioned = null) where T : UIScreen
    {
        // Creates the screen while the player is reading, so that it opens without a delay.
        ScreenController.Instance.PreloadScreens(typeof(T)).Forget();
        // A tap may have no effect, for example during an animation, so only the open screen ends the step.
        await ForceTapWorld(targets, finish: false, arrowPivot)
            .AddFinishCondition(() => ScreenController.Instance.IsScreen<T>())
            .Highlight(mentioned)
            .ShowText(text, character)
            .Track(label);
        return await TutorialHelpers.WaitForScreen<T>(active: true);
    }

    /// <summary>Like <see cref="ForceOpen"/>, but moves the camera to the first entity, and the character stands there until the screen is open.</summary>
    /// <param name="characterPivot">The point of the entity at which the character stands.</param>
    /// <inheritdoc cref="ForceOpen"/>
    public static async Task<T> MoveToCharacterOpen<T>(
        CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString text, Pivot characterPivot, Pivot? arrowPivot = null, string label = "")
        where T : UIScreen
    {
        await TutorialHelpers.MoveToCharacter(character, targets[0], characterPivot, CharacterAnimType.Greeting);
        var screen = await ForceOpen<T>(character, targets, text, arrowPivot, label);
        TutorialBehaviour.Instance.DestroyCharacter(character);
        return screen;
    }
}
