/*
 * Builds and fills a dialog about one town item, with a detail page and a talk page behind tabs.
 * Template lays out both pages and hands their widgets to the dialog. Init then looks the item up,
 * fills the detail page, has createTalkCells add a row for each level in the item's category, and
 * wires the tabs. A row is an AreaShopCpTalkCell: its Setup shows the characters, and Lock, called
 * after it, covers the names with the level that is needed.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Protocol;

namespace Lanelight.Map;

/// <summary>What a thing of the town does and where it stands; behind a second tab, who talks about it at each of its levels.</summary>
public sealed class AreaItemDetailDialog : ConfirmCommonDialog, ITemplate
{
    const float PageWidth = 780, PageHeight = 310;

    public required AreaItemThumbnail Thumb { get; init; }

    public required Label Level { get; init; }

    public required Label ParamDescriptionLabel { get; init; }

    public required Label FlavorText { get; init; }

    public required Label SpawnPoint { get; init; }

    public required TabController TabController { get; init; }

    public required SceneObject PageDetail { get; init; }

    public required ScrollView Talks { get; init; }

    /// <summary>
    /// The page is the scroll view's parent, so switching it takes the whole scroll area along.
    /// Talks must already have a parent when this is read.
    /// </summary>
    SceneObject PageTalk => Talks.Object.Parent!;

    public static new SceneObject Template()
    {
        const float Left = -160, Width = 540;
        var thumb = AreaItemThumbnail.Template(-290, 45);
        var level = Label("Level", Type.Heading).At(-290, -62);
        var effect = Label("Effect", Type.Strong.In(Palette.Pink)).ToTheRight().Within(Width - 40, 2).At(Left + 20, 80);
        var flavor = Label("Flavor", Type.Body).ToTheRight().Within(Width, 4).At(Left, -30);
        var place = Label("Place", Type.Row.In(Palette.Ink2)).ToTheRight().Within(Width - 40).At(Left + 40, -120);
        // The tray's middle is at -160 + 540 / 2 = 110, so it spans -160 to 380; the effect text
        // starts 20 inside its left edge and is 40 narrower.
        var detail = Group("Detail", thumb, level, Picture("Tray", "tray", Width, 84).At(Left + Width / 2, 80), effect, flavor,
            Picture("Pin", "icon_areataeget_pink").At(Left + 14, -120), place).At(0, -20);
        var talks = ScrollArea("Talks", PageWidth, PageHeight);
        var tabs = Tabs("Tabs", 400, Word("dialog_areaItemDetail_tabDetail"), Word("dialog_areaItemDetail_tabTalk")).At(-190, 175);
        var dialog = new AreaItemDetailDialog
        {
            Thumb = thumb,
            Level = level,
            ParamDescriptionLabel = effect,
            FlavorText = flavor,
            SpawnPoint = place,
            TabController = tabs,
            PageDetail = detail,
            Talks = talks,
        };
        // The talk page is reached through the dialog's Talks, so the dialog has to exist before
        // the window's contents are put together.
        return Window(dialog, DialogSize.L, "dialog_areaItemDetail_title", Group("Contents", tabs, detail, dialog.PageTalk.At(0, -20)));
    }

    /// <summary>
    /// Expects a freshly opened dialog, since each call adds talk cells and removes none.
    /// </summary>
    public void Init(uint areaItemId)
    {
        var master = MasterDataManager.Instance;
        if (master.GetMasterAreaItem(areaItemId) is not { } item)
        {
            Log.Error($"There is no area item {areaItemId}");
            Close();
            return;
        }
        Thumb.Show(areaItemId);
        (TitleLabel.Text, Level.Text) = (item.areaItemName ?? "", Word("word_lv") + item.level);
        (ParamDescriptionLabel.Text, FlavorText.Text) = (item.description ?? "", item.flavorText ?? "");
        SpawnPoint.Text = master.AreaItemSpawnPointToName(item.spawnPoint ?? "");
        createTalkCells(item);

        TabController.OnActiveTab = tab => (PageDetail.Active, PageTalk.Active) = (tab.TabIndex == 0, tab.TabIndex == 1);
        TabController.Init(0);
        // Set outright, so that the talk page starts hidden whether or not Init reports the first
        // tab.
        PageTalk.Active = false;
    }

    void createTalkCells(MasterAreaItem shown)
    {
        // Levels of one thing are separate master entries that share a categoryId; sorting them by
        // level puts the lowest on top.
        var levels = MasterDataManager.Instance.GetMasterAreaItemMap()!.entries!.Values
            .Where(item => item.categoryId == shown.categoryId)
            .OrderBy(item => item.level);
        foreach (var (i, item) in levels.Index())
        {
            // The first cell touches the top of the page and each next one is 96 + 10 lower: y is
            // 107, 1, -105 and so on.
            var cell = WidgetUtil.InstantiateTemplate(AreaShopCpTalkCell.Template, Talks.Object, $"areaitem{item.areaId}")
                .At(0, (PageHeight - AreaShopCpTalkCell.Height) / 2 - i * (AreaShopCpTalkCell.Height + 10)).Get<AreaShopCpTalkCell>()!;
            cell.Setup(item);
            // With level 2 shown, levels 1 and 2 keep their names and 3 upwards are locked. Lock
            // must follow Setup, which stores the level and takes the cover off.
            if (item.level > shown.level)
                cell.Lock();
        }
        Talks.ResetPosition();
    }
}

/// <summary>Who talks about a thing at one of its levels.</summary>
public sealed class AreaShopCpTalkCell : Component, ITemplate
{
    public const float Height = 96;

    const float Width = 770;
    const int MostCharacters = 5;

    uint level;

    public required Sprite[] CharaIcons { get; init; }

    public required Label CpText { get; init; }

    public required SceneObject Cover { get; init; }

    public required Label ConditionText { get; init; }

    public static SceneObject Template()
    {
        // Icons are 76 wide but 70 apart, so neighbours overlap by 6. The last one is centred at
        // -45.
        var icons = Enumerable.Range(0, MostCharacters).Select(i => Picture($"Icon{i}", "", 76, 76).At(-325 + 70 * i, 0)).ToArray();
        var names = Label("Names", Type.Strong).ToTheLeft().Within(340, 2).At(Width / 2 - 28, 0);
        var condition = Label("Condition", Type.Strong.In(Color.White)).ToTheLeft().Within(330, 2).At(Width / 2 - 28, 0);
        // The condition text belongs to the cover, so one switch shows the veil and the text
        // together.
        var cover = Group("Cover", Picture("Veil", "tray", Width, Height).Tinted(Color.White.WithAlpha(0.7f)), condition).Hidden();
        return Group("Cell", [Picture("Tray", "tray", Width, Height), .. icons.Select(icon => icon.Object), names, cover])
            .Add(new AreaShopCpTalkCell { CharaIcons = icons, CpText = names, Cover = cover, ConditionText = condition });
    }

    public void Setup(MasterAreaItem item)
    {
        level = item.level;
        var characters = item.characterIds ?? [];
        // Places beyond the last character are emptied, and characters beyond the fifth get no
        // icon, though their names are still listed.
        foreach (var (i, icon) in CharaIcons.Index())
            icon.Image = i < characters.Length ? Art.Image(SituationUtility.GetCharacterIconSpriteName(characters[i])) : null;
        // A character without master data adds an empty name, and its separator stays.
        CpText.Text = string.Join(" × ", characters.Select(id => MasterDataManager.Instance.GetMasterCharacterInfo(id)?.firstName));
        (Cover.Active, CpText.Object.Active) = (false, true);
    }

    /// <summary>Says which level opens the talk, in place of the names.</summary>
    public void Lock()
    {
        var colours = ColorUtility.StringColorTypeDictionary;
        var (black, pink) = (colours[ColorUtility.StringColorType.Black], colours[ColorUtility.StringColorType.Pink]);
        // The colours go in as arguments around the level, so their order must fit the
        // placeholders of the message.
        ConditionText.Text = Word("area_shopCouplingTalkUnlock_message", black, pink, level, black);
        (Cover.Active, CpText.Object.Active) = (true, false);
    }
}
