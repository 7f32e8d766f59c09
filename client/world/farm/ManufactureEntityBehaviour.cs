using Corvane.Gui;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane;

/// <summary>A feed mill. Its sails turn, and a sign shows that there is feed to collect.</summary>
public sealed class ManufactureEntityBehaviour : BuildingEntityBehaviour
{
    Pin? _pin;

    public ManufactureEntity Mill => Manufacture.InstanceReadonly.buildings[SceneId]!;

    protected override void OnBuilt()
    {
        View!.PlayMovement(Data.view.guid, "work");
        Manufacture.Changed += UpdateMill;
        Own(() => Manufacture.Changed -= UpdateMill);
    }

    protected override void OnTapBuilt() => ScreenController.Screen<ManufactureScreen>().Show(this).Forget();

    void UpdateMill()
    {
        bool isReady = Mill.CountFreeSlots() < Mill.storage.Length;
        if (isReady && _pin == null)
        {
            _pin = new Pin(Mill.Data.manufacture.RewardItem!.icon.guid) { Clicked = Tap };
            WorldUIHolder.Add(this, Data.height + .2f, _pin);
            _pin.Bob();
        }
        _pin?.Object.Active = isReady;
    }
}
