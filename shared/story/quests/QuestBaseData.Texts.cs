namespace Corvane;

// Lists the quest's texts for tools that export all texts of the game in the order in which players read them.
public abstract partial class QuestBaseData : ISortingLocalization
{
    /// <summary>The position of the quest among all records with texts.</summary>
    public virtual int Priority => 100;

    /// <summary>The record under which the texts are listed.</summary>
    public virtual ISortingLocalization? KeysKeeper => this;

    public virtual IEnumerable<string> GetSortedKeys() => KeysOf(caption, description);

    /// <summary>Returns the keys of the texts. Texts without a key are left out.</summary>
    protected static IEnumerable<string> KeysOf(params Lkey[] texts) =>
        texts.Select(text => text.key).Where(key => !string.IsNullOrEmpty(key)).Select(key => key!);
}
