using Lanelight.Protocol;

namespace Lanelight.Play;

/// <summary>Who takes part in the play.</summary>
partial class InGameManager
{
    /// <summary>The room of a co-op play; none in a solo play.</summary>
    public IPlayRoom? Room { get; private set; }

    /// <summary>Those on the stage, known from the beginning of the set-up on.</summary>
    public IReadOnlyList<StageMember> Members { get; private set; } = [];

    /// <summary>The players' names by display index; empty for a place that nobody has.</summary>
    public string[] UserNameArray =>
        [.. Enumerable.Range(0, GameDefine.DeckMemberMaxCount).Select(index => MemberAt(index)?.UserName ?? "")];

    /// <summary>The card of a display index; 0 for a place that nobody has.</summary>
    public uint GetSituationIdWithCharaIndex(int charaIndex) => MemberAt(charaIndex)?.SituationId ?? 0;

    /// <summary>Whether these are all who have begun the play, also who has left since; with a bit for each display index.</summary>
    public bool IsEverybody(uint displayIndexes)
    {
        for (var i = 0; i < Members.Count; i++)
            if ((displayIndexes >> Members[i].Index & 1) == 0 && Room?.HasBegun(Members[i]) != false)
                return false;
        return true;
    }

    public StageMember? MemberAt(int charaIndex)
    {
        for (var i = 0; i < Members.Count; i++)
            if (Members[i].Index == charaIndex)
                return Members[i];
        return null;
    }
}
