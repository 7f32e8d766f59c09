namespace Corvane.Client.Tests;

/// <summary>Tests how recipes that the player starts in one sweep are collected and then sent to the server together.</summary>
public sealed class RecipeBatchTests : FarmGameTests
{
    [Fact]
    public async Task RefusedSowingIsUndoneOnTheFieldAndInTheCounter()
    {
        const int price = 100;
        var field = Fields[0];
        var wheat = field.Recipes!.data.elements[0];
        var batch = new ProductionEntityRecipeBatching();
        batch.Append(field, slotId: 0, wheat, [ItemStack.Money(-price)]);
        App.Advance(.5f);
        int money = FakeInventory.Money;
        Assert.NotNull(field.Object.GetBelow<PrefabProgressBehaviour>());

        var answer = new TaskCompletionSource();
        var sending = batch.Apply(_ => answer.Task);
        // The change is already being sent. The batch remembers it until the server has responded, so that the field isn't sown twice.
        Assert.True(batch.Contains(field, 0));
        Assert.Equal(0, batch.Length);

        answer.SetException(new InvalidOperationException());
        await Assert.ThrowsAsync<InvalidOperationException>(() => sending);
        Assert.False(batch.Contains(field, 0));
        Assert.Null(field.Object.GetBelow<PrefabProgressBehaviour>());
        Assert.Equal(money + price, FakeInventory.Money);
    }
}
