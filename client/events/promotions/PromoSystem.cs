namespace Corvane.Events;

/// <summary>Offers that come and go. None exist yet.</summary>
public static class PromoSystem
{
    /// <summary>After each login.</summary>
    public static void Init() { }
}
