#pragma once

// Tells the makers which advertisement brought the player, and checks with the store that a purchase is real.

#include "base/EventSender.hpp"

#include <string>

struct PurchaseProof {
    std::string publicKey;
    std::string signature;
    std::string data;
    std::string price;
    std::string currency;
    std::string parameters;
};

class Attribution : public Object {
public:
    virtual bool isSupported() const = 0;
    virtual void start(const std::string& key, const std::string& pushSender) = 0;
    virtual void report(const std::string& event, const std::string& value = "") = 0;
    virtual void validate(const PurchaseProof& proof) = 0; // validatedEvent, in the order of the calls

    EventSender<Attribution, bool> validatedEvent{this};
};
