using System.Numerics;

namespace Corvane;

/// <summary>Somebody in the world says something, in a bubble.</summary>
public class ShowSceneMessageStepData : ScenarioStepData, IScenarioVarHolder, ISortingLocalization
{
    public CharacterVar character = new();

    /// <summary>In degrees; a new character keeps its own without one.</summary>
    public Vector3 rotation;

    /// <summary>Of a new character.</summary>
    public Vector3 position;

    [KeyGeneration("[rootType]Data.[rootName].X[fileid]")]
    public Lkey message = new();

    /// <summary>The side of the speaker on which the bubble stands.</summary>
    public bool leftSide;

    public Vector2 offset;

    /// <summary>Announced together with the words.</summary>
    public TaleActionData? taleActionToShow;

    /// <summary>The words, with the name that the player gave the farm dog.</summary>
    public LString Message => LFarmDogNameKey.FromILkey(message);

    public IEnumerable<ScenarioVar> ScenarioVars => [character];
    public int Priority => 0;
    public ISortingLocalization? KeysKeeper => owner as ScenarioData;
    public override string editorDescription => "Scene Message from " + Bold(character.Caption);

    public IEnumerable<string> GetSortedKeys() => message.key is { } key ? [key] : [];

    public override bool Validate(out string? error) =>
        character.IsEmpty ? Fail("No character", out error)
        : !character.useSaved && position == default ? Fail("No position", out error)
        : message.EmptyKey ? Fail("No message", out error)
        : base.Validate(out error);
}
