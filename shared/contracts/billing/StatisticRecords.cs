/*
 * Holds the data about purchases that goes to analytics services, and the answer about where a
 * purchase was reported. The classes only carry values and check nothing, so a number that isn't
 * set is 0 and a text that isn't set is null. The three requests whose names start with "SendTo"
 * have the same shape: a platform, an event and the data for it. CommonStatisticResponse is also
 * part of a payment, as the Stat of TransactionRequest and TransactionResponse.
 */
namespace Corvane.Contracts;

/// <summary>The ids that connect a purchase with the advertisement that brought the player.</summary>
public sealed class AppsflyerData
{
    public string? AppsflyerId { get; set; }
    public string? Idfa { get; set; }
    public string? AdvertisingId { get; set; }
}

/// <summary>Selects the analytics services to which a purchase is reported.</summary>
public sealed class CommonStatisticRequest
{
    public bool Kolbrin { get; set; }
    public AppsflyerData? Appsflyer { get; set; }
    /// <summary>
    /// Declared as object, so the compiler accepts a value of any type here, and code that reads it
    /// has to check the type.
    /// </summary>
    public object? Project { get; set; }
}

public sealed class CommonStatisticResponse
{
    public bool Kolbrin { get; set; }
    public AppsflyerData? Appsflyer { get; set; }
    public bool IsUpdated { get; set; }
}

public sealed class SendToAppsflyerRequest
{
    public string? Platform { get; set; }
    public string? Event { get; set; }
    /// <summary>
    /// Here, the name means the nested class below, which hides the class with three ids in the
    /// namespace.
    /// </summary>
    public AppsflyerData? Data { get; set; }

    public sealed class AppsflyerData
    {
        public string? AppsflyerId { get; set; }
        public string? ProductId { get; set; }
        public string? TransactionId { get; set; }
        public string? Idfa { get; set; }
        public string? AdvertisingId { get; set; }
        public string? Currency { get; set; }
        public double Cost { get; set; }
        public double CostUsd { get; set; }
        public double Tax { get; set; }
        public double TaxUsd { get; set; }
        public int EventTime { get; set; }
    }
}

/// <summary>The data about a purchase that analytics services receive.</summary>
public abstract class PurchaseStatistic
{
    public string? PlayerId { get; set; }
    public string? TransactionId { get; set; }
    public string? PackageId { get; set; }
    public int Amount { get; set; }
    public double Tax { get; set; }
    public double Timestamp { get; set; }
}

public sealed class SendToKolbrinRequest
{
    public string? Platform { get; set; }
    public string? Event { get; set; }
    public KolbrinData? Data { get; set; }

    /// <summary>
    /// Adds no members, but is needed because PurchaseStatistic is abstract and can't be created
    /// itself.
    /// </summary>
    public class KolbrinData : PurchaseStatistic;
}

public sealed class SendToProjectRequest
{
    public string? Platform { get; set; }
    public string? Event { get; set; }
    public ProjectData? Data { get; set; }

    public class ProjectData : PurchaseStatistic;
}
