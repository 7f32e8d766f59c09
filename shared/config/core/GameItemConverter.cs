namespace Corvane;

/// <summary>Converts a reference to a record to text and back, for example for the keys of saved dictionaries.</summary>
public sealed class GameItemConverter : StringConverter<GameItem?>
{
    public override string To(GameItem? item) => item!.itemId.ToKeyString();

    public override GameItem? From(string? text) => GameData.As<GameItem>(text!.ToItemId());
}
