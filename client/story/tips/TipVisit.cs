using Corvane.Streets;

namespace Corvane.Story;

/// <summary>The visit of a character who gives a tip. In the meantime, the same person is hidden at the usual position in the world.</summary>
/// <param name="AtHome">The person at the usual position, or null if there is none.</param>
sealed record TipVisit(MovableEntityBehaviour Character, MovableEntityBehaviour? AtHome)
{
    /// <summary>Hides a person at the usual position, and then shows the same person at another one.</summary>
    /// <returns>Null if the scene has no characters, or was unloaded while the person was fading out.</returns>
    public static async Task<TipVisit?> Begin(CharacterData person, Vector3 position)
    {
        if (GameSceneMovables.Get() is not { } movables)
            return null;
        var atHome = movables.GetEntity(person);
        if (atHome is { Object.Active: true })
            await atHome.PlayFadeAnim(fadeOut: true).Ended;
        if (movables.IsDestroyed)
            return null;
        var character = await movables.SpawnEntity(person);
        character.Object.WorldPosition = position;
        character.PlayFadeAnim(fadeOut: false);
        return new(character, atHome);
    }

    /// <summary>Removes the character, and then shows the same person at the usual position again.</summary>
    /// <param name="canReturn">Whether the person can be at the usual position. Called after the character has disappeared.</param>
    public async Task End(Func<bool> canReturn)
    {
        if (!Character.IsDestroyed)
        {
            await Character.PlayFadeAnim(fadeOut: true).Ended;
            Character.DestroyObject();
        }
        if (canReturn() && AtHome.Alive() is { } resident)
            await resident.PlayFadeAnim(fadeOut: false).Ended;
    }
}
