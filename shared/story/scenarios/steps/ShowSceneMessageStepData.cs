using System.Numerics;

namespace Corvane;

/// <summary>Shows the words of a character in a speech bubble in the world.</summary>
public class ShowSceneMessageStepData : ScenarioStepData, IScenarioVarHolder, ISortingLocalization
{
    public CharacterVar character = new();

    /// <summary>The rotation of a new character in degrees. Zero keeps the default rotation.</summary>
    public Vector3 rotation;

    /// <summary>The position at which a new character appears, in cells. Ignored if the step reuses the character of an earlier step.</summary>
    public Vector3 position;

    [KeyGeneration("[rootType]Data.[rootName].X[fileid]")]
    public Lkey message = new();

    /// <summary>Whether the larger part of the speech bubble is left of the character.</summary>
    public bool leftSide;

    public Vector2 offset;

    /// <summary>An action of a tale that is announced together with the text, or null.</summary>
    public TaleActionData? taleActionToShow;

    /// <summary>The text, in which the name of the farm dog is inserted.</summary>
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
