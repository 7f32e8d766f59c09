/*
 * Stores a reference to a recipe through a small carrier class and reads it back, for a recipe
 * that exists and for ids that don't.
 */
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Checks how references to components of records are read. Saved profiles and players' requests contain such references.</summary>
public class ReferenceTests
{
    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class Note
    {
        public RecipeData? recipe;
    }

    static readonly FarmRecipesData Field = ContentFiles.Get<FarmRecipesData>("field");

    [Fact]
    public void StoredReferenceFindsItsComponent()
    {
        var stored = Serialization.Serialize(new Note { recipe = Field.elements[1] });
        // The reference must lead to the loaded record itself, not to a copy.
        Assert.Same(Field.elements[1], Serialization.Deserialize<Note>(stored)!.recipe);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(9999)]
    [InlineData(int.MinValue)]
    public void ReferenceToAMissingComponentReadsAsNull(int fileId)
    {
        // Builds the stored form by hand: the component's id in the upper 32 bits, the record's id
        // in the lower. The cast to uint keeps a negative record id from filling the upper half
        // with ones.
        var stored = new BsonDocument("recipe", ((long)fileId << 32) | (uint)(int)Field.itemId);
        Assert.Null(Serialization.Deserialize<Note>(stored)!.recipe);
    }
}
