using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

// Steps in which a character stands beside an object in the world and speaks about it.
// If a step is aborted, the whole tutorial ends, which also removes its characters.
public static partial class TutorialSteps
{
    /// <summary>Moves the camera to an entity with a character beside it, and waits until the player taps the entity. Then the character disappears.</summary>
    /// <param name="characterPivot">The point of the entity at which the character stands. Null for its lower left corner.</param>
    /// <param name="textPivot">The side of the screen for the text, or null for the right. Another side is used if the text would hide something.</param>
    /// <param name="arrowPivot">The point of the entity at which an arrow points.</param>
    /// <param name="animation">What the character does while speaking, or null.</param>
    /// <param name="label">The name with which analytics report the tap. If it is empty, the tap isn't reported.</param>
    public static Task MoveToCharacterEntityTap(
        CharacterData character, EntityBehaviour target, LString text,
        Pivot? characterPivot = null, Pivot? textPivot = null, Pivot? arrowPivot = null, CharacterAnimType? animation = null, string label = "") =>
        MoveToCharacterEntitiesTap(character, [target], text, characterPivot, textPivot, arrowPivot, animation, label);

    /// <summary>Like <see cref="MoveToCharacterEntityTap"/>, but the player can tap any of the entities. Character and arrow are at the first one.</summary>
    /// <inheritdoc cref="MoveToCharacterEntityTap"/>
    public static async Task MoveToCharacterEntitiesTap(
        CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString text,
        Pivot? characterPivot = null, Pivot? textPivot = null, Pivot? arrowPivot = null, CharacterAnimType? animation = null, string label = "")
    {
        await TutorialHelpers.MoveToCharacter(character, targets[0], characterPivot, animation);
        await ForceTapWorld(targets, pivot: arrowPivot).ShowText(text, character, textPivot).Track(label);
        TutorialBehaviour.Instance.DestroyCharacter(character);
    }

    /// <summary>Moves the camera to an object with a character beside it, shows the text and waits for a click. The character stays there.</summary>
    /// <inheritdoc cref="MoveToCharacterEntityTap"/>
    public static async Task MoveToCharacterAnyTap(
        CharacterData character, SceneObject target, LString text,
        Pivot? characterPivot = null, Pivot? textPivot = null, CharacterAnimType? animation = null)
    {
        await TutorialHelpers.MoveToCharacter(character, target, characterPivot, animation);
        await AnyTap().ShowText(text, character, textPivot);
    }
}
