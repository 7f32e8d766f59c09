namespace Corvane.Client.Tests;

/// <summary>Tests how a cowshed looks while the player moves or turns it.</summary>
public sealed class MovedBuildingTests : FarmGameTests
{
    /// <summary>The player lifts the building a second time before it has come down.</summary>
    [Fact]
    public void PartsOfAMovedBuildingReturnToTheirPositions()
    {
        App.Advance(.5f);
        Vector3[] before = GetPartPositions();
        LiftAndPutDown();
        App.Advance(.1f);
        LiftAndPutDown();
        App.Advance(1);
        Assert.Equal(before, GetPartPositions());

        static Vector3[] GetPartPositions() => [.. Cowshed.Object.Children.Select(part => part.Position)];

        void LiftAndPutDown()
        {
            Cowshed.SetEditing(true);
            App.Advance(.6f);
            Cowshed.SetEditing(false);
            Cowshed.ResetToProfile();
        }
    }

    [Fact]
    public void ATurnedBuildingStillShowsItsFront()
    {
        foreach (bool flip in (bool[])[false, true])
        {
            Cowshed.Flip = flip;
            // In the game, models face the negative z axis.
            var front = Vector3.Transform(-Vector3.UnitZ, Cowshed.Object.WorldRotation);
            Assert.True(Vector3.Dot(front, FieldSpace.Near) > .7f, $"The front of the building points in the direction {front}");
        }
    }

    /// <summary>While the player moves a pen, its colour shows whether it fits there. Its animals get the same colour.</summary>
    [Fact]
    public void AnimalsHaveTheColourOfAPenThatIsMoved()
    {
        App.Advance(1);
        Cowshed.SetEditing(true);
        foreach (bool fits in (bool[])[false, true])
        {
            Cowshed.SetCanPlace(fits);
            Assert.Equal(Cowshed.View!.mainColor, Cowshed.Slots[0].Object.GetAbove<EntityView>()!.mainColor);
        }
    }
}
