namespace Corvane;

/// <summary>Writes an item as its key where text is needed, as in the names of stored maps.</summary>
public sealed class GameItemConverter : StringConverter<GameItem?>
{
    public override string To(GameItem? item) => item!.itemId.ToKeyString();

    public override GameItem? From(string? text) => GameData.As<GameItem>(text!.ToItemId());
}
