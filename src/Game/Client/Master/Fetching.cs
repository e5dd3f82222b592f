using Lanelight.Protocol;

namespace Lanelight.Client;

/// <summary>Asks the server which tables there are, and fetches them where these aren't the latest.</summary>
partial class MasterDataManager
{
    public void DownloadDataVersion(OnAPIEventHandler<AppGetRequest, byte[]> callback, Action callbackCancel) =>
        VaskAPIExecutor.Instance.Execute(new GetAppAPI(new() { appVersion = ClientConfig.ClientVersion }), callback, callbackCancel);

    /// <summary>Calls back at once, with no request, when the stored tables are the latest.</summary>
    public void DownloadMasterData(Action<APICore<SuiteMasterGetRequest, byte[]>?> callback, Action callbackCancel)
    {
        if (isRequireDownload())
        {
            SuiteMasterGetRequest request =
                new() { appVersion = ClientConfig.ClientVersion, dataVersion = ClientConfig.CurrentAppStatus?.dataVersion };
            VaskAPIExecutor.Instance.Execute(new GetSuiteMasterAPI(request), callback.Invoke, callbackCancel);
            return;
        }
        createCouplingMap();
        callback(null);
    }

    /// <summary>Stored tables count only when they can be read.</summary>
    bool isRequireDownload()
    {
        var current = ClientConfig.CurrentAppStatus?.masterDataVersion;
        return string.IsNullOrEmpty(clientVersionData?.masterDataVersion)
            || (current?.Contains(ClientConfig.VERSION_SNAPSHOT) ?? false)
            || clientVersionData.masterDataVersion != current
            || LoadMasterData() == null;
    }
}
