using System.Text;
using PellucorSDK;
using Platform;

namespace Client.Tests.Sdk;

public class SdkTests : Trial
{
    const string NewTest = """{"abSync":5,"flags":0,"ab":{"id":3,"key":"k","groupId":2,"characterGroupId":"B"},"configsSync":1}""";

    readonly List<string> sent = [];
    (int Status, string Body)? answer;

    public SdkTests() => StartProcess();

    static string? LastAbInfo => Services.Calls.LastOrDefault(call => call.Text.StartsWith("setAbInfo:"))?.Text;

    [Fact]
    public void Calls_before_the_opening_are_dropped_and_the_library_answers_in_a_later_frame()
    {
        List<bool> reports = [];
        Pellucor.Initialize += reports.Add;
        Pellucor.SendEvent("Early");
        Pellucor.InitSDK();
        Assert.Empty(reports);
        Frames(1);
        Pellucor.GetInstance().receiveInitialize("perhaps");

        Assert.Equal([true, false], reports);
        Assert.DoesNotContain(Services.Calls, call => call.Text.Contains("Early"));
        Assert.Equal((LogType.Log, "[Pellucor][SendEvent] Error: before sending an event, you need to call the method \"AppOpen\""), Assert.Single(Logged));
    }

    [Fact]
    public void Parameters_keep_their_places_and_unset_ones_are_left_out()
    {
        var parameters = new CustomParams();
        parameters.PutInt("b", 1);
        parameters.PutBool("a", true);
        parameters.PutLong("b", 2);
        parameters.PutDouble("sum", 0.1 + 0.2);
        Assert.Equal(("b=2pl_sep\na=1pl_sep\n", "sum=0.3pl_sep\n", ""), (parameters.LongMap, parameters.DoubleMap, parameters.StringMap));

        var attempt = new LevelAttemptInfo { LevelVerDate = DateTime.UnixEpoch.AddDays(3), OnLvlBooster2 = 0 }.toCustomParams();
        Assert.Equal(["CompletedType", "OnLvlBooster2"], attempt.MapLong.Keys.TakeLast(2));
    }

    [Fact]
    public void A_receipt_is_answered_once_and_a_bad_one_at_once()
    {
        List<ValidatePurchaseStatus> heard = [];
        Pellucor.InitSDK();
        foreach (var receipt in new[] { "{", """{"orderId":"7"}""", """{"orderId":"7"}""" })
        {
            Pellucor.ValidatePurchaseAndroid(receipt, "signed", (_, status) => heard.Add(status));
            Frames(1);
        }

        Pellucor.GetInstance().receivePurchaseValidationStatus("7\n1");
        Assert.Equal([ValidatePurchaseStatus.NotValid, ValidatePurchaseStatus.Valid, ValidatePurchaseStatus.ValidAlreadySent], heard);
    }

    [Fact]
    public void Typed_handlers_run_first_and_a_promise_settles_once()
    {
        var (promise, said) = (new PellucorSDK.Promise<int>(), new List<string>());
        promise.Done(() => said.Add("plain"));
        promise.Done(value => said.Add($"typed {value}"));
        promise.Rejected(() => said.Add("rejected"));
        promise.Resolve(1);
        promise.Resolve(2);
        promise.Reject();
        promise.Done(value => said.Add($"late {value}"));
        Assert.Equal(["typed 1", "plain", "late 1"], said);
    }

    [Theory]
    [InlineData(200, """{"id":4}""", false, false)]
    [InlineData(200, "", false, false)]
    [InlineData(200, """{"id":""", true, false)]
    [InlineData(400, """{"code":7,"msg":"old"}""", true, true)]
    [InlineData(500, "<html>", true, false)]
    [InlineData(0, "", true, false)]
    public void Every_answer_resolves_its_request(int status, string body, bool isError, bool isExpired)
    {
        ServerResponse<UserResponseData>? response = null;
        answer = status == 0 ? null : (status, body);
        new ServerGetRequest<UserResponseData>("http://127.0.0.1/", "agent", null).Send().Done(value => response = value);
        Frames(1);
        Assert.Equal((isError, isExpired), (response!.isError, response.IsTokenExpiredError()));
    }

    [Fact]
    public void Files_of_earlier_versions_stay_readable() =>
        Assert.Equal("""{"abSync":17}""",
            new AesEncryptor("abcdefgh12345678", "ABCDEFGH87654321").Decrypt(Convert.FromHexString("746adbe7eba76cec190274460a86e004")));

    [Fact]
    public void Old_preferences_move_into_the_file_and_go_even_when_they_are_unreadable()
    {
        Preferences.Plain.Set("remote_configs_sync", "17");
        Preferences.Plain.Set("remote_configs_ab", "{");
        _ = new ConfigsLocalStorage(isProduction: true);

        Assert.Equal(default(RuntimeConfig) with { abSync = 17 }, new ConfigsLocalStorage(isProduction: true).CreateRuntimeConfig());
        Assert.False(Preferences.Plain.Has("remote_configs_sync") || Preferences.Plain.Has("remote_configs_ab"));
    }

    [Fact]
    public void A_new_test_counts_once_it_is_applied_and_only_then_outlasts_the_process()
    {
        Fetch(NewTest);
        Assert.Equal("""{"#":1,"$":0,"c":0,"v":"1.0","p":1,"f":1}""", sent[^1]);
        Assert.Equal((null, "setAbInfo: 0, 0"), (RemoteConfigs.GetAbConfig(), LastAbInfo));

        StartProcess();
        Assert.Null(Fetch("""{"abSync":5,"flags":1}""").newAbConfig);
        Assert.Equal("k", Fetch(NewTest).newAbConfig!.GetKey());
        RemoteConfigs.ApplyAb();

        StartProcess();
        Assert.False(Fetch("<html>").success);
        Assert.Equal("""{"#":1,"$":5,"c":1,"v":"1.0","p":1,"f":0,"ab":2}""", sent[^1]);
        Assert.False(RemoteConfigs.ImportAb("nonsense"));
        Assert.Equal("setAbInfo: 3, 2", LastAbInfo);

        Fetch("""{"abSync":6,"flags":0}""");
        Assert.Equal((null, "setAbInfo: 0, 0"), (RemoteConfigs.GetAbConfig(), LastAbInfo));
    }

    void StartProcess()
    {
        FrameLoop.Quit();
        StartLoop(call =>
        {
            sent.Add(Encoding.UTF8.GetString(call.Body ?? []));
            return answer is { } given ? new WebAnswer(given.Status, Encoding.UTF8.GetBytes(given.Body)) : null;
        });
        SdkSetup.Install();
    }

    ConfigResponse Fetch(string body)
    {
        ConfigResponse? response = null;
        answer = (200, body);
        Pellucor.InitSDK();
        RemoteConfigs.Init("1.0");
        RemoteConfigs.FetchCompleted += completed => response = completed;
        RemoteConfigs.FetchConfigs(new ConfigFilters());
        Frames(1);
        return response!.Value;
    }
}
