/*
 * Plays co-op effects and fills result rows on a shared stage object. Each button makes its
 * template anew under the name "Effect", after destroying the child that bore that name, so that
 * one presentation replaces another. The score rows go through the same path, with FillScores in
 * place of Play.
 */
using Lanelight.Client;
using Lanelight.MultiLive;
using Lanelight.Results;

namespace Lanelight.DevTools;

/// <summary>The presentations of a co-op play and the rows of a result, each at the press of a button.</summary>
static class CoopPage
{
    public static SceneObject Template()
    {
        var stage = Group("Stage");
        return Group("Co-op", stage,
            Shows<MultiPlayClearEffect>("Clear", MultiPlayClearEffect.Template, it => it.Play()).At(-390, -300),
            Shows<MultiPlayFailedEffect>("Failed", MultiPlayFailedEffect.Template, it => it.Play()).At(-130, -300),
            Shows<MultiPlayComboAttackBonusEffect>("Bonus", MultiPlayComboAttackBonusEffect.Template, it => it.Play()).At(130, -300),
            Shows<MultiPlayResultMemberCell>("Scores", Scores, first => FillScores(first.Object.Parent!)).At(390, -300));

        // Takes the first T found below the new object and hands it to play. For the scores that
        // is the first row, whose parent is the group that FillScores expects.
        VaskUIButton Shows<T>(string name, Func<SceneObject> template, Action<T> play) where T : class =>
            Button(name, Look.Primary, name).Calls(() =>
            {
                stage.Child("Effect")?.Destroy();
                play(WidgetUtil.InstantiateTemplate(template, stage, "Effect").GetAllBelow<T>()[0]);
            });
    }

    static SceneObject Scores() => Group("Scores", [.. Enumerable.Range(0, RealTimeNetworkBase.MAX_PLAYERS)
        .Select(row => MultiPlayResultMemberCell.Template($"Row{row}").At(-90, 200 - (94 * row)).Object)]);

    /// <summary>Four members, and a place that nobody has.</summary>
    static void FillScores(SceneObject scores)
    {
        var cards = MasterDataManager.Instance.LoadMasterData()!.masterCharacterSituationMap!.entries!;
        var party = MultiPlayUtil.SerializeRoomPlayerParty(new("20", "not_doing", "normal"));
        var rows = scores.GetAllBelow<MultiPlayResultMemberCell>();
        foreach (var (i, row) in rows.Index())
        {
            // Steps of 17 give the rows different cards: 0, 17, 34 and so on. The card table must
            // reach the last row's index, as that row is filled too before it is disabled.
            var card = cards.GetAt(i * 17).Value;
            row.SetupUserInfo((ulong)i + 1, $"Player {i + 1}", card.situationId, card.characterId, 20, new() { idx = i, pij = party });
            // Each row shows an eighth of the one above, rounded down: 1234567, 154320, 19290,
            // 2411.
            row.SetScoreLabel(1_234_567 >> (3 * i));
        }
        rows[^1].DisableCell();
    }
}
