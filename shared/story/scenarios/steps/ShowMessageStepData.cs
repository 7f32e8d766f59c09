namespace Corvane;

/// <summary>Somebody says something to the player, not in the world but over it.</summary>
public class ShowMessageStepData : ScenarioStepData, ISortingLocalization
{
    /// <summary>Content files know the field by this spelling.</summary>
    public CharacterData? charater;

    public Pivot pivot = Pivot.topLeft;
    public TutorialTextType type;

    [KeyGeneration("[rootType]Data.[rootName].X[fileid]")]
    public Lkey message = new();

    public int Priority => 0;
    public ISortingLocalization? KeysKeeper => owner as ScenarioData;
    public override string editorDescription => "UI Message from " + Bold(charater?.caption);

    public IEnumerable<string> GetSortedKeys() => message.key is { } key ? [key] : [];

    public override bool Validate(out string? error) =>
        charater is null ? Fail("No character", out error)
        : message.EmptyKey ? Fail("No message", out error)
        : base.Validate(out error);
}
