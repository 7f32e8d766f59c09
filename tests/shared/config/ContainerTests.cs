/*
 * Checks how a component container finds its elements by class, interface and number, and what it
 * does with duplicate and negative numbers. The tests build a small yard of parts through Fill,
 * which assigns the elements before Init processes them.
 */
namespace Corvane.Tests;

public class ContainerTests
{
    interface IWheeled;

    abstract class Part : GameItemComponent;

    class Cart : Part, IWheeled;

    sealed class Wagon : Cart;

    sealed class Barrel : Part;

    sealed class Yard : ComponentContainer<Part>;

    static Yard Fill(params Part[] parts)
    {
        var yard = new Yard { elements = parts };
        yard.Init();
        return yard;
    }

    [Fact]
    public void ComponentsAreFoundByClassAndNumber()
    {
        Cart cart = new() { fileId = (FileId)33 };
        Wagon wagon = new() { fileId = (FileId)2 };
        Barrel barrel = new() { fileId = (FileId)5 };
        var yard = Fill(cart, wagon, barrel);

        // A wagon is also a cart, so a search by base class returns both, in the order in which
        // they were added.
        Assert.Equal([cart, wagon], yard.GetComponents<Cart>());
        Assert.Equal([cart, wagon], yard.GetComponents<IWheeled>());
        Assert.Same(wagon, yard.GetComponent<Wagon>());
        // Searching by the container's own element class finds nothing, although all three derive
        // from it.
        Assert.Empty(yard.GetComponents<Part>());
        // Number 5 belongs to the barrel, and a component of another class gives null, not an
        // exception.
        Assert.Null(yard.GetComponent<Cart>((FileId)5));
        Assert.Equal([cart], yard.GetElementsByMask(1 << 1)); // The mask has 32 bits, so the numbers 33 and 1 share one.
        Assert.Same(yard, barrel.owner);
    }

    [Fact]
    public void LaterOfTwoComponentsWithTheSameNumberIsUsed()
    {
        Barrel first = new() { fileId = (FileId)2 }, second = new() { fileId = (FileId)2 };
        Assert.Same(second, Fill(first, second)[(FileId)2]);
        Assert.Throws<ArgumentException>(() => Fill(new Barrel { fileId = (FileId)(-1) }));
    }
}
