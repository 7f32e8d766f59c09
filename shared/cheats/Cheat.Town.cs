namespace Corvane.Modules;

// The town and the order board.
public sealed partial class Cheat
{
    public sealed class UnlockNextDistrict : ModuleChangeRequest<PlayerCity>
    {
        protected override void ChangeProcess(PlayerCity city) => city.OpenNextDistrict(TransactionSource.Cheat);
    }

    /// <summary>Builds a decoration that otherwise comes out of the bureau's chests, or its next level.</summary>
    public sealed class BuildSurpriseDecor : ModuleChangeRequest<PlayerCity>
    {
        public CitySurpriseDecorSlotData? decorData;

        protected override void ChangeProcess(PlayerCity city)
        {
            var place = decorData == null ? SceneId.None : CityData.Instance.GetFirstSceneId(decorData);
            if (place == SceneId.None)
                Fail($"Slots does not contain sceneId = {place}");
            // Also where the district is still closed, whose slots aren't stored by themselves.
            city.slots.GetOrAdd(place);
            if (city.slots[place, readOnly: false] is not PlayerCitySlotSurpriseDecor decoration)
                throw new AssertionException("Slot is not PlayerCitySlotSurpriseDecor");
            decoration.Upgrade();
        }
    }

    /// <summary>The city counts what was added again with each sum, so a negative number takes it back.</summary>
    public abstract class AddPopulationOrProsperity : ModuleChangeRequest<PlayerCity>
    {
        public int value;

        protected abstract void ChangeValue(PlayerCity city);

        protected override void ChangeProcess(PlayerCity city)
        {
            city.Validate(reconnecting: false);
            ChangeValue(city);
        }
    }

    public sealed class AddPopulation : AddPopulationOrProsperity
    {
        protected override void ChangeValue(PlayerCity city)
        {
            city.population += value;
            Instance.population += value;
        }
    }

    public sealed class AddProsperity : AddPopulationOrProsperity
    {
        protected override void ChangeValue(PlayerCity city)
        {
            city.prosperity += value;
            Instance.prosperity += value;
        }
    }

    /// <summary>The board greets the player anew, as after a long absence.</summary>
    public sealed class ResetWelcomeOrders : ModuleChangeRequest<Orderboard>
    {
        protected override void ChangeProcess(Orderboard board) => board.welcomeOrders = 0;
    }

    /// <summary>The board goes on with orders for everybody.</summary>
    public sealed class SkipFirstOrders : ModuleChangeRequest<Orderboard>
    {
        protected override void ChangeProcess(Orderboard board) =>
            board.firstOrders = OrderBoardConfig.Instance.firstOrdersGenerator.firstOrders.Length;
    }
}
