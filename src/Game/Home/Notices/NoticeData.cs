using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Home;

public sealed class GetNoticeListAPI() : APICaller<NoticeListRequest, NoticeListResponse>(APICoreParam.Method.GET, new())
{
    protected override string Path => "notice";
}

/// <summary>One notice of the server.</summary>
public sealed record NoticeData(uint NoticeId, NoticeData.NoticeType Type, string Title, string Contents)
{
    public enum NoticeType { InsideGame, OutsideGame, Maintenance }

    const int OpeningLength = 90;

    /// <summary>Each kind's name in messages and in the keys of texts.</summary>
    static readonly string[] WireNames = ["insideGame", "outsideGame", "maintenance"];

    /// <summary>The first words, as many as fit a row of the list.</summary>
    public string Opening
    {
        get
        {
            var line = Contents.Split('\n')[0].Trim();
            if (line.Length <= OpeningLength)
                return line;
            var end = line.LastIndexOf(' ', OpeningLength);
            return line[..(end > 0 ? end : OpeningLength)].TrimEnd(',', '.') + "...";
        }
    }

    public static string TitleOf(NoticeType type) => Word($"notice_{WireNames[(int)type]}_title");

    /// <summary>None for a kind that this version of the game doesn't know.</summary>
    public static NoticeData? From(NoticeDataResponse notice) => Array.IndexOf(WireNames, notice.type) is var kind and >= 0
        ? new(notice.noticeId, (NoticeType)kind, notice.title ?? "", notice.contents ?? "")
        : null;
}
