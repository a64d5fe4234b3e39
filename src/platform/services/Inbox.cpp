/*
 * Empties the queue before running it, so that answers may post others during the loop.
 */
#include "platform/services/Inbox.hpp"

void Inbox::post(Object* owner, std::function<void()> answer) {
    _answers.push_back({owner, std::move(answer)});
}

void Inbox::deliver() {
    for (Answer& answer : std::exchange(_answers, {}))
        if (answer.owner) Errors::boundary("answer from outside", answer.run);
}
