namespace Corvane.Events;

/// <summary>Reports when the player has spent coins, diamonds or expedition energy, or has reached a new level.</summary>
public sealed class InventoryChangedTrigger : PromoTrigger
{
    int _money, _cash, _level, _energy;

    public InventoryChangedTrigger()
    {
        Remember();
        Own(Inventory.Follow(OnChanged));
    }

    void OnChanged()
    {
        var (money, cash, level, energy) = (_money, _cash, _level, _energy);
        Remember();
        if (_cash < cash)
            Report(PromoTriggers.OnCashSpended, cash - _cash);
        if (_level > level)
            Report(PromoTriggers.OnLevelUp);
        if (_money < money)
            Report(PromoTriggers.OnMoneySpended, money - _money);
        // For energy, the reported amount is what is left. For coins and diamonds, it is what was spent.
        if (_energy < energy)
            Report(PromoTriggers.OnExpeditionEnergyLack, _energy);
    }

    void Remember()
    {
        var wallet = Inventory.InstanceReadonly;
        (_money, _cash, _level, _energy) = (wallet.money, wallet.cash, wallet.level, wallet.expeditionEnergy);
    }
}
