namespace Corvane;

/// <summary>Shows the words of a character on the screen, as in a tutorial.</summary>
public class ShowMessageStepData : ScenarioStepData, ISortingLocalization
{
    /// <summary>The character who speaks. The name is misspelled because content files contain it.</summary>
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
