/*
 * Carries presents as plain data: a page of waiting ones, a page of the history, and answers that
 * bring changed resources. Both pages share Pagination for their place in the whole list. The
 * answers implement IUpdatesResources, so code can take updateResources from them without knowing
 * the concrete type.
 */
namespace Lanelight.Protocol;

/// <summary>A page of the present box; sent back, it names the presents to take, by their ids alone.</summary>
[Message]
public sealed class UserPresentList
{
    [Field(1)] public UserPresent[]? entries { get; set; }
    [Field(2)] public Pagination? pagination { get; set; }
}

[Message]
public sealed class UserPresent
{
    [Field(1, Always = true)] public ulong presentId { get; set; }
    [Field(2, Always = true)] public ulong userId { get; set; }
    /// <summary>
    /// Names the thing only together with resourceId; PlayerResource holds the same pair under the
    /// numbers 2 and 1, not 3 and 4.
    /// </summary>
    [Field(3)] public string? resourceType { get; set; }
    [Field(4)] public uint resourceId { get; set; }
    [Field(5)] public uint quantity { get; set; }
    [Field(6)] public string? reason { get; set; }
    /// <summary>
    /// Milliseconds, which need a ulong: 1,700,000,000,000 is far beyond the 4,294,967,295 of a
    /// uint.
    /// </summary>
    [Field(7)] public ulong expiredAt { get; set; }
    [Field(8)] public ulong createdAt { get; set; }
}

[Message]
public sealed class UserPresentHistoryList
{
    [Field(1)] public UserPresentHistory[]? entries { get; set; }
    [Field(2)] public Pagination? pagination { get; set; }
}

/// <summary>
/// Not interchangeable with UserPresent, though the first six numbers match in type: 7 is createdAt
/// here but expiredAt there, so mixing them up would turn a creation time into an expiry without an
/// error.
/// </summary>
[Message]
public sealed class UserPresentHistory
{
    [Field(1)] public ulong presentHistoryId { get; set; }
    [Field(2)] public ulong userId { get; set; }
    [Field(3)] public string? resourceType { get; set; }
    [Field(4)] public uint resourceId { get; set; }
    [Field(5)] public uint quantity { get; set; }
    [Field(6)] public string? reason { get; set; }
    [Field(7)] public ulong createdAt { get; set; }
}

/// <summary>Which page of a list it is; <see cref="record"/> counts the whole list.</summary>
[Message]
public sealed class Pagination
{
    [Field(1)] public ulong start { get; set; }
    [Field(2)] public uint limit { get; set; }
    [Field(3)] public ulong record { get; set; }
}

/// <summary>The presents that were taken.</summary>
[Message]
public sealed class ObtainPresentResponse : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public PlayerResourceList? resources { get; set; }
}

[Message]
public sealed class SuiteUserLoginBonus : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public PlayerResourceList? bonus { get; set; }
}

[Message]
public sealed class SuiteUserExchanges : IUpdatesResources
{
    [Field(1)] public SuiteUserGetResponse? updateResources { get; set; }
    [Field(2)] public UserExchanges? userExchanges { get; set; }
}
