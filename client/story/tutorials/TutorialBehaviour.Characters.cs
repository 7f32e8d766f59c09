using Corvane.Farm;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

// The characters that a tutorial adds to the world. They stay until the tutorial removes them, at the latest until its end.
public sealed partial class TutorialBehaviour
{
    readonly Dictionary<CharacterData, CharacterBehaviour> _characterByData = [];

    /// <summary>Returns the tutorial's character, and adds it to the world if it isn't there yet.</summary>
    /// <remarks>Await the result before the next call for the same character, which would otherwise add another one.</remarks>
    /// <returns>The character, or null if the scene has no characters.</returns>
    public async Task<CharacterBehaviour?> SpawnCharacter(CharacterData data)
    {
        if (_characterByData.GetValueOrDefault(data).Alive() is { } existing)
            return existing;
        if (GameSceneMovables.Get() is not { } movables)
            return null;
        var character = (CharacterBehaviour)await movables.SpawnEntity(data);
        SetDoublesVisible(movables, character, visible: false);
        return _characterByData[data] = character;
    }

    /// <summary>Moves the tutorial's character to a position in the world, and adds it first if necessary.</summary>
    public async Task<CharacterBehaviour?> SpawnCharacter(CharacterData data, Vector3 position)
    {
        var character = await SpawnCharacter(data);
        character?.Object.WorldPosition = position;
        return character;
    }

    /// <summary>Moves the tutorial's character to a free position beside an object in the world, and adds it first if necessary.</summary>
    /// <param name="pivot">The point of the object, as seen on the screen, at which the character stands. Null for its lower left corner.</param>
    public Task<CharacterBehaviour?> SpawnCharacter(CharacterData data, SceneObject target, Pivot? pivot = null)
    {
        var point = TutorialTargets.GetPoint(target, pivot ?? Pivot.bottomLeft);
        var position = WorldController.Instance!.ScreenToFieldPos(point);
        return SpawnCharacter(data, FieldSpace.ToWorld(HomeSceneGrid.Get()?.FindStandingPosition(position) ?? position));
    }

    public async Task PlayCharacterAnim(CharacterData data, CharacterAnimType type) => (await SpawnCharacter(data))?.PlayAnim(type);

    /// <summary>Removes one of the tutorial's characters from the world.</summary>
    /// <exception cref="AbortTutorialException">The tutorial hasn't added this character.</exception>
    public void DestroyCharacter(CharacterData data)
    {
        if (!_characterByData.Remove(data, out var character))
            throw new AbortTutorialException("Character not spawned");
        character.DestroyObject();
        SetDoublesVisible(GameSceneMovables.Get(), character, visible: true);
    }

    void DestroyCharacters()
    {
        foreach (var data in _characterByData.Keys.ToArray())
            DestroyCharacter(data);
    }

    /// <summary>Shows or hides the same person elsewhere in the scene, for example in front of the person's house.</summary>
    static void SetDoublesVisible(GameSceneMovables? movables, CharacterBehaviour character, bool visible)
    {
        foreach (var other in movables?.GetEntities(character.data) ?? [])
            if (other != character)
                other.SetVisible(visible);
    }
}
