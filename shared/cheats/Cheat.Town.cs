namespace Corvane.Modules;

// Cheats for the town and the order board.
public sealed partial class Cheat
{
    public sealed class UnlockNextDistrict : ModuleChangeRequest<PlayerCity>
    {
        protected override void ChangeProcess(PlayerCity city) => city.OpenNextDistrict(TransactionSource.Cheat);
    }

    /// <summary>Builds or upgrades a decoration that players otherwise win in chests of the architecture bureau.</summary>
    public sealed class BuildSurpriseDecor : ModuleChangeRequest<PlayerCity>
    {
        public CitySurpriseDecorSlotData? decorData;

        protected override void ChangeProcess(PlayerCity city)
        {
            var sceneId = decorData == null ? SceneId.None : CityData.Instance.GetFirstSceneId(decorData);
            if (sceneId == SceneId.None)
                Fail($"The town has no slot for the decoration {decorData}");
            // The profile doesn't contain the slots of locked districts yet, so the slot may have to be added.
            city.slots.GetOrAdd(sceneId);
            if (city.slots[sceneId, readOnly: false] is not PlayerCitySlotSurpriseDecor decoration)
                throw new AssertionException("Slot is not PlayerCitySlotSurpriseDecor");
            decoration.Upgrade();
        }
    }

    /// <summary>Changes the town's population or prosperity permanently. To undo a change, send its negative value.</summary>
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

    /// <summary>Restarts the series of easy orders that players get after a long absence.</summary>
    public sealed class ResetWelcomeOrders : ModuleChangeRequest<Orderboard>
    {
        protected override void ChangeProcess(Orderboard board) => board.welcomeOrders = 0;
    }

    /// <summary>Skips the fixed orders for new players, so that the order board continues with random ones.</summary>
    public sealed class SkipFirstOrders : ModuleChangeRequest<Orderboard>
    {
        protected override void ChangeProcess(Orderboard board) =>
            board.firstOrders = OrderBoardConfig.Instance.firstOrdersGenerator.firstOrders.Length;
    }
}
