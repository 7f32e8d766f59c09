namespace Corvane.Contracts;

/// <summary>The operating systems that a client runs on.</summary>
[Flags]
public enum Platform
{
    Ios = 1,
    Android = 2,
    Windows = 4,
    MacOs = 8,
    Linux = 16,
    Web = 32,
    Editor = 64,
}

[Flags]
public enum Store
{
    [Platform(Platform.Ios | Platform.MacOs), Billing(BillingPlatform.Ios)]
    [Auth(AuthPlatform.Facebook, AuthPlatform.Gamecenter, AuthPlatform.AppleId)]
    Apple = 1,

    [Platform(Platform.Android), Billing(BillingPlatform.Google)]
    [Auth(AuthPlatform.Facebook, AuthPlatform.Googleplay)]
    Google = 2,
}

/// <summary>The kinds of sign-in tokens.</summary>
public enum AuthPlatform
{
    Device = 1,
    Googleplay = 2,
    Gamecenter = 3,
    Facebook = 4,
    Account = 5,
    Huawei = 6,
    AppleId = 7,
}

/// <summary>The platform that charges for a purchase. Requests to the billing service contain the name of the value.</summary>
public enum BillingPlatform
{
    Fake = 0,
    Google = 1,
    Ios = 2,
    Huawei = 3,
}

public enum ClientType
{
    Bot = 0,
    Editor = 1,
    Device = 2,
}
