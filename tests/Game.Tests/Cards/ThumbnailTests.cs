/*
 * Exercises the thumbnails of rewards, cards and materials on the UI layer, with the built master
 * tables loaded and the screens open. Row makes a card row from the master table, and Loaded steps
 * the frames until the loading containers of the given thumbnails are hidden. A test therefore
 * sets up and loads its thumbnails first, then calls Loaded, and only then looks at pictures and
 * file names.
 */
using Lanelight.Cards;
using Lanelight.Content;
using Lanelight.Engine;
using Lanelight.Frame;
using Lanelight.Game.Tests.Client;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Game.Tests.Cards;

public sealed class ThumbnailTests : ClientTest
{
    public ThumbnailTests()
    {
        Master.UseBuiltTables();
        Open();
    }

    static SceneObject Layer => Screens.GetLayerObject(DisplayLayerType.Layer_UI)!;

    static SuiteMasterGetResponse Tables => Master.LoadMasterData()!;

    [Fact]
    public void Everything_that_can_be_a_reward_has_a_picture_and_a_name()
    {
        (ResourceType Type, IEnumerable<uint> Ids)[] kinds =
        [
            (ResourceType.coin, [0]),
            (ResourceType.paid_star, [0]),
            (ResourceType.item, Tables.masterItemMap!.entries!.Keys),
            (ResourceType.area_item, Tables.masterAreaItemMap!.entries!.Keys),
            (ResourceType.situation, Tables.masterCharacterSituationMap!.entries!.Keys),
            (ResourceType.music, Tables.masterMusicList!.entries!.Select(song => song.musicId)),
            (ResourceType.practice_ticket, Tables.masterPracticeTicketMap!.entries!.Keys),
            (ResourceType.gacha_ticket, Tables.masterGachaTicketMap!.entries!.Keys),
            (ResourceType.degree, Tables.masterDegreeMap!.entries!.Keys),
            (ResourceType.stamp, Tables.masterStampMap!.entries!.Keys),
            (ResourceType.costume, Tables.masterCostumeMap!.entries!.Keys),
            (ResourceType.event_item, Tables.masterEventItemMap!.entries!.Values.Select(item => item.eventItemId)),
        ];
        // Each type is paired with the ids of its own master table, so an entry added to a table
        // is covered without a change here. Coins and paid stars have no table and use id 0.
        var rewards = kinds.SelectMany(kind => kind.Ids.Select(id => (kind.Type, Id: id))).ToList();
        // ConvertAll runs at once, so all the thumbnails exist and load side by side before the
        // wait begins.
        var thumbnails = rewards.ConvertAll(
            reward => PlayerResourceUtility.CreateThumbnail(reward.Type, reward.Id, 1, Layer, ThumbnailSizeType.S)!);
        Loaded([.. thumbnails]);

        Assert.All(thumbnails, thumbnail => Assert.NotEmpty(thumbnail.FileName));
        Assert.All(rewards, reward => Assert.NotEmpty(PlayerResourceUtility.GetResourceName(reward.Type, reward.Id)));
        // A type without a picture, known or not, gives null instead of throwing, and reports no
        // error.
        Assert.Null(PlayerResourceUtility.CreateThumbnail("rank_exp", 1, 1, Layer, ThumbnailSizeType.L));
        Assert.Null(PlayerResourceUtility.CreateThumbnail("nonsense", 1, 1, Layer, ThumbnailSizeType.L));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_picture_that_cannot_be_had_leaves_a_stand_in_and_calls_back()
    {
        var material = ThumbnailFactory.Instantiate<MaterialThumbnail>(Layer, "Material");
        // Counts the callbacks, because a missing picture must end the load exactly once: none
        // would leave a caller waiting, and two would run its next step again.
        var ends = 0;
        material.Setup(11, 999, null, null);
        material.LoadThumbnail(_ => ends++);
        Loaded(material);

        Assert.Equal((1, TextureLoader.StandIn), (ends, material.Texture.Texture));
    }

    [Fact]
    public void A_reused_thumbnail_shows_and_follows_only_its_latest_row()
    {
        var (first, second) = (Row(0), Row(60));
        var thumbnail = ThumbnailFactory.Instantiate<CardThumbnail>(Layer, "Card");
        // The second row is set up without waiting for the first one's picture, so a late first
        // picture must not replace the second.
        foreach (var row in (SituationData[])[first, second])
        {
            thumbnail.Setup(row, null, null);
            thumbnail.LoadThumbnail();
        }
        Loaded(thumbnail);
        Seconds(0.2);
        Assert.Equal($"{second.CharacterSituation.resourceSetName}_normal", thumbnail.FileName);

        // The thumbnail has moved on to the second row, so a change to the first must no longer
        // reach its selection mark.
        first.IsSelected = true;
        Assert.False(thumbnail.SelectedOnPointer.Active);
        // Selecting twice by force shows that this doesn't toggle: the mark is still on after the
        // second call. The unforced call that follows takes it off.
        thumbnail.Select(isForceSelect: true);
        thumbnail.Select(isForceSelect: true);
        Assert.True(second.IsSelected && thumbnail.SelectedOnPointer.Active);
        thumbnail.Select(isForceSelect: false);
        Assert.False(thumbnail.SelectedOnPointer.Active);
    }

    [Fact]
    public void One_cursor_serves_a_list_in_whatever_order_its_rows_change()
    {
        var cursor = CardThumbnail.SelectionCursor();
        SituationData[] rows = [Row(0), Row(1)];
        // Both thumbnails share the one cursor and follow their own rows before any row is
        // selected.
        var thumbnails = Array.ConvertAll(rows, row =>
        {
            var thumbnail = ThumbnailFactory.Instantiate<CardThumbnail>(Layer, "Card");
            thumbnail.SetupSelectionCursor(cursor, default);
            thumbnail.Setup(row, null, null);
            return thumbnail;
        });

        (rows[0].IsSelected, rows[1].IsSelected, rows[0].IsSelected) = (true, true, false);
        // The tuple above assigns from left to right: row 0 on, row 1 on, row 0 off. The late
        // "off" of row 0 must not hide the cursor, which has already moved to row 1.
        Assert.Equal((thumbnails[1].Object, true), (cursor.Parent, cursor.Active));
        // Moving the thumbnail to a row that isn't selected has to take the cursor away, though
        // row 1 itself is still selected.
        thumbnails[1].Setup(Row(2), null, null);
        Assert.False(cursor.Active);
    }

    [Fact]
    public void Counts_show_what_is_owned_and_what_lacks()
    {
        var material = (MaterialThumbnail)PlayerResourceUtility.CreateThumbnail("item", 11, 2, Layer, ThumbnailSizeType.SM)!;
        material.SetCountUpAnimationQuantityLabel(1500);
        Seconds(0.3);
        // After 0.3 seconds the count has reached its end, 1500, written with a thousands
        // separator.
        Assert.Equal(("×1,500", 0.6f), (material.QuantityLabel.Text, material.Object.Scale.X));

        material.SetQuantity(3, 5);
        // With 3 of 5 the owned number is coloured and the picture tinted. With 5 of 5 both return
        // to normal, so a reused thumbnail keeps no trace of the lack.
        Assert.StartsWith("[FE2349]3", material.QuantityLabel.Text);
        Assert.NotEqual(Color.White, material.Texture.Color);
        material.SetQuantity(5, 5);
        Assert.Equal(("5/5", Color.White), (material.QuantityLabel.Text, material.Texture.Color));
    }

    static SituationData Row(int index)
    {
        var card = Tables.masterCharacterSituationMap!.entries!.GetAt(index).Value;
        return new(SituationUtility.GetExchangeItemInfoModeUserSituation(card.situationId), card);
    }

    /// <summary>
    /// Waits for the loading containers and not for a callback, so it also serves thumbnails loaded
    /// without one.
    /// </summary>
    static void Loaded(params ThumbnailBase[] thumbnails) =>
        StepUntil(() => !thumbnails.Any(thumbnail => thumbnail.LoadingContainer!.Active));
}
