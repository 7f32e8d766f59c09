using Corvane.Events;
using Corvane.Services;
using Corvane.Shell;

namespace Cheats;

/// <summary>Shows whether the player is idle, and how many offers have opened automatically.</summary>
public sealed class IdleStatus() : StatusDisplay("Idle")
{
    protected override (string Text, bool IsGood) Read()
    {
        bool isIdle = IdleController.Instance?.IsIdle == true;
        return ($"Is idle: {isIdle}\nIdle Timer: {IdleController.Instance?.IdleTime}\n{PromoSystem.AutoShowController?.Describe()}", isIdle);
    }
}
