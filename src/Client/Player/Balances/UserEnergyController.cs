using Game.Controllers.States;
using Game.Net;
using Game.Sessions;
using Platform;
using Settings.Game;
using Shared.Protocol.Lobby;

namespace Game;

/// <summary>
/// Keeps the energy moving between two answers of the server. When one period has passed it adds the point itself; when more have (after a
/// pause, a long battle, a lost connection) it asks the server. At or above the cap the clock stands still.
/// </summary>
public sealed class UserEnergyController : Controller
{
    const float PollSeconds = 0.5f, SettleSeconds = 1;

    [Inject] readonly Game game = null!;
    [Inject] readonly Events events = null!;
    [Inject] readonly IStateManager stateManager = null!;
    [Inject] readonly RpcController rpc = null!;
    [Inject] readonly GameSettings settings = null!;
    [Inject] readonly UserModel user = null!;
    [Inject] readonly SessionLootDepositController deposit = null!;
    [Inject] readonly GameSessionController session = null!;

    Signal statusChanged = null!;
    Signal<int> onNotEnoughEnergy = null!;
    bool waitingForSync, isOutdated;

    public PersistenceValueSubscriber<int> Energy => user.Energy;

    /// <summary>Energy is below the cap, so it comes back.</summary>
    public bool CanUpdateEnergy => Energy.Current < Max;

    /// <summary>The rest of the running period and one second, so that a countdown ends on 1; zero at the cap.</summary>
    public TimeSpan RemainingTime => Regenerates
        ? TimeSpan.FromMilliseconds((long)(Period * (PeriodsPassed + 1) - Elapsed + 1000))
        : TimeSpan.Zero;

    /// <summary>How long it takes until there is that much energy; zero when there is.</summary>
    public TimeSpan TimeUntil(int count) =>
        Energy.Current >= count ? TimeSpan.Zero : RemainingTime + ((count - Energy.Current - 1) * settings.Constants.EnergyRegenPeriod);

    /// <summary>Seconds until energy is full. The running period counts twice, so a reminder never comes early.</summary>
    public int GetFullTimeRecoveryEnergy() => (int)RemainingTime.TotalSeconds + (int)(Period / 1000 * (Max - Energy.Current));

    /// <summary>Fires when the connection changes, and at each pause and resume.</summary>
    public ISignalSubsribe EnergyRegenerationStatusChanged => statusChanged;

    /// <summary>Fires with the amount that was asked for.</summary>
    public ISignalSubsribe<int> OnNotEnoughEnergy => onNotEnoughEnergy;

    /// <summary>False while a battle, or a result that the server hasn't seen, makes the device's number the better one.</summary>
    public bool CanTakeServerEnergy => !stateManager.State.Is(GameState.Play) && deposit.DepositStorageIsEmpty && session.IsNewGame;

    int Max => settings.Constants.EnergyMax;
    bool Regenerates => CanUpdateEnergy && Period > 0;

    // In milliseconds.
    double Period => settings.Constants.EnergyRegenPeriod.TotalMilliseconds;
    long Elapsed => Game.Now.ToGameTime() - user.EnergyChangedTime;

    double PeriodsPassed => Math.Floor(Elapsed / Period);

    public bool CanSpendEnergy(int count)
    {
        if (Energy.Current >= count)
            return true;

        onNotEnoughEnergy.Fire(count);
        return false;
    }

    public bool SpendEnergy(int count)
    {
        if (!CanSpendEnergy(count))
            return false;

        AddEnergy(-count);
        return true;
    }

    /// <summary>
    /// The amount may be negative, and the sum may exceed the cap. Spending at the cap begins a new period, as on the server: else a point would come
    /// back at once.
    /// </summary>
    public void AddEnergy(int count)
    {
        if (count < 0 && !CanUpdateEnergy)
            user.EnergyChangedTime = Game.Now.ToGameTime();
        Energy.Current += count;
    }

    /// <summary>The server's number has changed. A synchronisation that is under way may have missed that, and is followed by another.</summary>
    public void RequestEnergy()
    {
        isOutdated = true;
        StartSyncEnergyOperation();
    }

    /// <summary>Asks the server for the true number, unless that is under way or <see cref="CanTakeServerEnergy"/> forbids it.</summary>
    public void StartSyncEnergyOperation()
    {
        if (waitingForSync || !CanTakeServerEnergy)
            return;

        waitingForSync = true;
        isOutdated = false;
        game.StartCoroutine(WaitForSyncEnergy(), Lifetime);
    }

    protected override void OnPreinitialize()
    {
        statusChanged = new(Lifetime);
        onNotEnoughEnergy = new(Lifetime);
    }

    protected override void OnInitialize()
    {
        if (user.EnergyRegenTimestamp == default)
            user.EnergyRegenTimestamp = Game.ServerToLocalTime(Game.Now);

        events.OnUpdate.Subscribe(Lifetime, Regenerate);
        events.OnPause.Subscribe(Lifetime, paused => ChangeStatus(isBack: !paused));
        Regenerate();
        rpc.OnNetworkStateChanged.Subscribe(Lifetime, state => ChangeStatus(isBack: state == NetworkState.Ok));
    }

    void ChangeStatus(bool isBack)
    {
        if (isBack)
            StartSyncEnergyOperation();
        statusChanged.Fire();
    }

    void Regenerate()
    {
        if (!Regenerates)
            return;

        var periods = PeriodsPassed;

        // If the period begins far in the future, the device's clock has been put back since.
        if (periods is > 1 or < -1)
        {
            StartSyncEnergyOperation();
        }
        else if (periods == 1)
        {
            user.EnergyChangedTime += Math.Min((long)Math.Round(Period), Elapsed);
            Energy.Current++;
        }
    }

    /// <summary>The last second keeps a synchronisation that fails from being repeated in every frame.</summary>
    IEnumerator<Wait> WaitForSyncEnergy()
    {
        Log.Write(LogType.Log, nameof(WaitForSyncEnergy));
        if (rpc.Connected)
        {
            var hasEnded = false;
            rpc.CheckConnection(
                onSuccess: () => rpc.RequestState(new EnergyRequest(), RequestEnergy).OnSuccess(TakeServerEnergy).Subscribe(_ => hasEnded = true),
                onFailure: () => hasEnded = true);
            while (!hasEnded)
                yield return Wait.Seconds(PollSeconds);
        }

        yield return Wait.Seconds(SettleSeconds);
        waitingForSync = false;
        if (isOutdated)
            StartSyncEnergyOperation();
    }

    void TakeServerEnergy(EnergyResponse answer)
    {
        user.EnergyRegenTimestamp = Game.ServerToLocalTime(answer.EnergyRegenTimestamp);
        Energy.Current = answer.Energy;
    }
}
