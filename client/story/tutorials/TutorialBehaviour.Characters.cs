using Corvane.Farm;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

// The characters that a tutorial adds to the world. They disappear at its end.
public sealed partial class TutorialBehaviour
{
    readonly Dictionary<CharacterData, CharacterBehaviour> _characterByData = [];

    /// <summary>Adds a character to the world until the end of the tutorial, or returns the one already added. Null if the scene has no characters.</summary>
    public async Task<CharacterBehaviour?> SpawnCharacter(CharacterData data)
    {
        if (_characterByData.GetValueOrDefault(data).Alive() is { } there)
            return there;
        if (GameSceneMovables.Get() is not { } movables || await movables.SpawnEntity<CharacterBehaviour>(data) is not { } character)
            return null;
        // Hide the same person elsewhere in the world.
        foreach (var other in movables.GetEntities(data))
            if (other != character)
                other.SetVisible(false);
        return _characterByData[data] = character;
    }

    public async Task<CharacterBehaviour?> SpawnCharacter(CharacterData data, Vector3 position)
    {
        var character = await SpawnCharacter(data);
        character?.Object.WorldPosition = position;
        return character;
    }

    /// <summary>Puts a character at a free position beside an object in the world.</summary>
    /// <param name="pivot">The point of the object, as seen on the screen, at which the character stands.</param>
    public Task<CharacterBehaviour?> SpawnCharacter(CharacterData data, SceneObject target, Pivot? pivot = null)
    {
        var point = TutorialTargets.GetPoint(target, pivot ?? Pivot.bottomLeft);
        var position = WorldController.Instance!.ScreenToFieldPos(point);
        return SpawnCharacter(data, FieldSpace.ToWorld(HomeSceneGrid.Get()?.FindStandingPosition(position) ?? position));
    }

    public async Task PlayCharacterAnim(CharacterData data, CharacterAnimType type) => (await SpawnCharacter(data))?.PlayAnim(type);

    public void DestroyCharacter(CharacterData data)
    {
        if (!_characterByData.Remove(data, out var character))
            throw new AbortTutorialException("Character not spawned");
        character.DestroyObject();
        foreach (var other in GameSceneMovables.Get()?.GetEntities(data) ?? [])
            if (other != character)
                other.SetVisible(true);
    }

    void DestroyCharacters()
    {
        foreach (var data in _characterByData.Keys.ToArray())
            DestroyCharacter(data);
    }
}
